import type { Href, ImperativeRouter } from 'expo-router';

import { getAuthToken, setAuthToken } from '@/api/authTokenStorage';
import { setFinaleAccount } from '@/onboarding/first-week/pendingFinaleStore';
import { flushDraft } from '@/onboarding/flushDraftService';
import { claimDraft, undeclinedInvite, saveDraft } from '@/onboarding/onboardingDraftStore';
import { waitAtMost } from '@/onboarding/waitAtMost';
import { SIGN_IN_AGAIN_HREF, withInvite } from '@/session/authRules';
import { resetTo } from '@/session/resetTo';
import {
  clearSessionCache,
  hasLastSessionEnded,
  loadSessionCache,
} from '@/session/sessionCacheStore';
import { session } from '@/session/sessionService';
import type { AuthLinkParams } from '@/session/useAuthLinkParams';
import { hasReachedHome, resolveHomeRoute } from '@/training-data/goals/preferencesService';

/** Where the app opens. */
export async function startRoute({ invite, setup }: AuthLinkParams): Promise<Href> {
  // A token that cannot be read must not lock anybody out.
  const token = await getAuthToken().catch(() => null);
  if (token) {
    const stored = await loadSessionCache();
    if (stored && (await hasReachedHome(stored.session.user.id))) return '/workout';
    await waitAtMost(flushDraft(token));
    return resolveHomeRoute(token);
  }
  if (setup) return { pathname: '/login', params: { setup } };
  if (invite) return inviteStartRoute(invite);
  if (await hasLastSessionEnded()) return SIGN_IN_AGAIN_HREF;
  const draft = await claimDraft(null);
  return draft?.route?.startsWith('/onboarding/') ? (draft.route as Href) : '/onboarding';
}

/** Where an invited person who isn't signed in goes next. The code is stored first, because nobody opens the link twice. */
export async function inviteStartRoute(invite: string): Promise<Href> {
  await claimDraft(null);
  await saveDraft({ invite });
  return (await hasLastSessionEnded())
    ? { pathname: '/login', params: { ...SIGN_IN_AGAIN_HREF.params, invite } }
    : withInvite('/onboarding', invite);
}

export interface SignInOptions {
  invite?: string;
  /** The id of the account. */
  account?: string;
  /** The account has just been registered. */
  newAccount?: boolean;
  /** Called instead of opening the home screen. */
  onAuthenticated?: () => void;
}

/** The last stretch of every sign-in: keeps the token, sends what was answered before, and goes home. */
export async function completeSignIn(
  router: ImperativeRouter,
  startSession: () => Promise<void>,
  token: string,
  { invite = '', account, newAccount = false, onAuthenticated }: SignInOptions = {},
): Promise<void> {
  // This account uses the invitation that its form has shown, and no other: somebody else may have opened that here.
  const kept = undeclinedInvite(await claimDraft(null));
  if (kept !== invite) await saveDraft({ invite: invite || undefined });
  // What was answered on this phone gets its owner before anything can fail: it is for nobody else.
  const draft = await claimDraft(account ?? null, newAccount);
  if (account) await setFinaleAccount(account);
  // Somebody else may still be signed in: no diary of theirs may be shown or sent under the new token.
  await clearSessionCache();
  await setAuthToken(token);
  session.forget();
  if (draft?.share) await saveDraft({ share: undefined }); // It opens once.
  await flushDraft(token, { ensureOwnProfile: newAccount });
  await startSession();
  if (onAuthenticated) return onAuthenticated();
  resetTo(router, draft?.completed ? '/workout' : await resolveHomeRoute(token));
  if (draft?.share) router.push(`/share#token=${draft.share}`);
}
