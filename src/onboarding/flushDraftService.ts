import { apiClient } from '@/api/client';
import { dayKey } from '@/foundation/language/days';
import { asApiError, refusedStatus } from '@/foundation/store/failures';
import { removeMistakenWeight } from '@/onboarding/correctedWeightService';
import {
  answersForGaps,
  claimDraft,
  clearSentDraft,
  isEmptyDraft,
  loadDraft,
  markSent,
  type OnboardingDraft,
  saveDraft,
} from '@/onboarding/onboardingDraftStore';
import { setOnboardingScenario } from '@/onboarding/onboardingScenarioStore';
import type { AccountUser, Profile } from '@/records/accountRecords';
import type { ProfilePatch } from '@/records/operationTypes';
import {
  loadPreferences,
  patchProfile,
  savePreferences,
} from '@/training-data/goals/preferencesService';
import { buildPreferences } from '@/training-data/goals/questionnaire';
import { findSelfProfile } from '@/training-data/goals/trainingFit';

interface FlushOptions {
  /** True after a registration, false after a log-in; absent at a start, which goes on with what was begun. */
  ensureOwnProfile?: boolean;
}

let running: Promise<boolean> = Promise.resolve(true);

/**
 * Sends what was answered before there was an account. False: something is still to be sent, and
 * the next call goes on from there. The token must be the stored one.
 */
export function flushDraft(token: string, options: FlushOptions = {}): Promise<boolean> {
  running = running.then(() => flush(token, options)).catch(() => false);
  return running;
}

async function flush(token: string, { ensureOwnProfile }: FlushOptions): Promise<boolean> {
  let draft = await loadDraft();
  if (!draft) return true;
  if (isEmptyDraft(draft)) {
    await clearSentDraft(draft);
    return true;
  }
  // Stored before any request, so that a start after a failure still knows it.
  if (ensureOwnProfile) {
    draft = await saveDraft({ ensureOwnProfile: true, account: undefined, flushed: undefined });
  } else if (ensureOwnProfile === false && !draft.account) {
    draft = await saveDraft({ ensureOwnProfile: undefined });
  }

  let session = await apiClient.session(token);
  if (draft.signedIn && draft.account !== session.user.id) {
    await clearSentDraft(draft);
    return true;
  }
  draft = await saveDraft(claimDraft(draft, session.user.id));
  if (draft.invite && !draft.flushed?.invite) {
    await redeem(token, draft.invite);
    await markSent('invite', draft);
    session = await apiClient.session(token);
  }
  const own =
    findSelfProfile(session.profiles) ?? (draft.ensureOwnProfile ? await createOwn(token) : null);
  if (own) await sendAnswers(token, draft, session.user, own);
  await clearSentDraft(draft);
  return true;
}

/** A code that the server refuses is given up, so that it doesn't hold the answers back. */
async function redeem(token: string, code: string): Promise<void> {
  const answer = await unlessRefused(apiClient.redeemInvite(token, code));
  if (answer?.relationship === 'self') await setOnboardingScenario('invite');
}

const createOwn = (token: string) => unlessRefused(apiClient.createSelfProfile(token));

async function sendAnswers(
  token: string,
  draft: OnboardingDraft,
  user: AccountUser,
  own: Profile,
): Promise<void> {
  const { answers, completed = false, flushed = {}, ensureOwnProfile: isNew = false } = draft;
  const { signedIn = false } = draft;

  if (!flushed.profile) {
    const patch: ProfilePatch = {};
    const name = user.display_name?.trim();
    if (isNew && !signedIn && name && name !== own.display_name) patch.display_name = name;
    if (answers.gender && (isNew || !own.gender)) patch.gender = answers.gender;
    if (answers.heightCm && (isNew || !own.default_height_cm)) {
      patch.default_height_cm = answers.heightCm;
    }
    if (Object.keys(patch).length > 0) {
      const patched = patchProfile(own.id, patch);
      // For somebody signed in, the questionnaire has sent the same before, so a refusal is no
      // news.
      await (signedIn ? unlessRefused(patched) : patched);
    }
    await markSent('profile', draft);
  }

  const { experience, goals, weekGoal, trainingDays, equipment } = answers;
  if (
    !flushed.prefs &&
    (completed || experience || goals || weekGoal || trainingDays || equipment)
  ) {
    const known = await loadPreferences(own.id);
    const used = isNew ? answers : answersForGaps(answers, known);
    const firstWeek = isNew && completed && (answers.role ?? 'self') === 'self';
    await savePreferences(own.id, buildPreferences(known, used, completed), firstWeek);
    await markSent('prefs', draft);
  }

  if (!flushed.weight) {
    if (answers.weightKg) {
      const measurement = {
        profile_id: own.id,
        measured_on: dayKey(new Date()),
        weight_kg: answers.weightKg,
        ...(!draft.correctsWeight && { only_if_first: true as const }),
      };
      if (draft.correctsWeight) await removeMistakenWeight(token, measurement);
      await apiClient.createManualMeasurement(token, measurement);
    }
    await markSent('weight', draft);
  }
}

/** Null for a refusal; every other failure goes on to the caller. */
async function unlessRefused<T>(request: Promise<T>): Promise<T | null> {
  try {
    return await request;
  } catch (failure) {
    if (refusedStatus(asApiError(failure)?.status ?? 0)) return null;
    throw failure;
  }
}
