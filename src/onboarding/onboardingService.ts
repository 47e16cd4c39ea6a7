import { getAuthToken } from '@/api/authTokenStorage';
import { createStore, type Store } from '@/foundation/store/store';
import { flushDraft } from '@/onboarding/flushDraftService';
import {
  claimDraft,
  type GivenAnswers,
  unusedInvite,
  saveAccountAnswers,
  unsentAnswers,
  loadDraft,
  saveDraft,
} from '@/onboarding/onboardingDraftStore';
import {
  getOnboardingScenario,
  type OnboardingScenario,
  setOnboardingScenario,
} from '@/onboarding/onboardingScenarioStore';
import { questionnaireOpenStore } from '@/onboarding/unsentAnswersService';
import { waitAtMost } from '@/onboarding/waitAtMost';
import { answersFromPreferences } from '@/onboarding/waitingAnswers';
import type { Profile } from '@/records/accountRecords';
import type { ProfilePatch } from '@/records/operationTypes';
import type { TrainingPreferences } from '@/records/workoutRecords';
import { loadSessionCache } from '@/session/sessionCacheStore';
import type { SessionContext } from '@/session/sessionTypes';
import { patchProfile, saveAnswers } from '@/training-data/goals/preferencesService';
import { preferencesStore, preferencesOf } from '@/training-data/goals/preferencesStore';
import type { OnboardingAnswers } from '@/training-data/goals/questionnaire';
import { findSelfProfile } from '@/training-data/goals/trainingFit';

export type Role = NonNullable<OnboardingAnswers['role']>;

export interface OnboardingContext {
  /** Null until the stored token has been read. */
  signedIn: boolean | null;
  /** The pages can be drawn. */
  ready: boolean;
  answers: OnboardingAnswers;
  /** The own diary's preferences; an empty record until they are loaded. */
  base: Partial<TrainingPreferences>;
  /** The own diary. */
  selfProfile: Profile | null;
  /** The role that is offered first. */
  initialRole: Role;
  /** Empty without an invitation; a declined one is held all the same. */
  invite: string;
  /** The next account isn't to use the invitation, unless the question of the role or the link brings it back. */
  declined: boolean;
  update: (patch: OnboardingAnswers) => OnboardingAnswers;
  savePreferencesSoon: (answers: OnboardingAnswers) => void;
  saveProfileSoon: (patch: ProfilePatch) => void;
  /**
   * Marks the questionnaire as answered. Never rejects and keeps nobody waiting for long; what could
   * not be sent goes out with the next call or the next start of the app.
   */
  finish: () => Promise<void>;
  setInvite: (code: string, declined?: boolean) => void;
  /** Takes the code of the page's address. A declined one counts again only if its link was opened once more. */
  followLink: (code: string) => Promise<void>;
  markCompleted: () => void;
}

interface Onboarding {
  store: Store<OnboardingContext>;
  /** Returns the function that stops it. */
  start: () => () => void;
  /**
   * Keeps the address of the open page: the next start of the app opens it again for somebody
   * signed out.
   */
  rememberRoute: (path: string) => void;
}

const SCENARIOS: Record<Role, OnboardingScenario> = {
  self: 'self',
  coached: 'invite',
  coach: 'coach',
};

/** The questionnaire: signed out it writes into the draft on the phone, signed in to the server. */
export function createOnboarding(session: Store<SessionContext>): Onboarding {
  let probe = {};
  let draftMerged = false;
  let writes: Promise<void> = Promise.resolve();
  let finished: Promise<void> | null = null;
  let hasKept = false;
  /** Something was answered before it was known who is signed in. */
  let isToKeep = false;

  const store: Store<OnboardingContext> = createStore<OnboardingContext>({
    signedIn: null,
    ready: false,
    answers: {},
    base: {},
    selfProfile: null,
    initialRole: 'self',
    invite: '',
    declined: false,

    update(patch) {
      const answers = { ...store.get().answers, ...patch };
      change({ answers });
      finished = null;
      if (patch.role) void setOnboardingScenario(SCENARIOS[patch.role]);
      if (isSignedOut()) void saveDraft({ answers });
      else keepUnsent({ answers });
      return answers;
    },

    savePreferencesSoon(answers) {
      const own = store.get().selfProfile;
      if (own) void inTurn(() => saveAnswers(own.id, answers));
    },

    saveProfileSoon(patch) {
      const own = store.get().selfProfile;
      if (own && Object.keys(patch).length > 0) void inTurn(() => patchProfile(own.id, patch));
    },

    finish() {
      const { selfProfile: own, answers, initialRole } = store.get();
      if (!own) return Promise.resolve();
      finished ??= sendAll({ ...answers, role: answers.role ?? initialRole });
      return waitAtMost(finished);
    },

    setInvite(code, declined = false) {
      const invite = code.trim();
      change({ invite, declined });
      if (!isSignedOut()) return;
      void saveDraft(invite ? { invite, ...(declined && { declined }) } : { invite: undefined });
    },

    async followLink(code) {
      const draft = await loadDraft();
      if (unusedInvite(draft) !== code) return store.get().setInvite(code);
      change({ invite: code, declined: draft?.declined === true });
    },

    markCompleted() {
      if (isSignedOut()) void saveDraft({ completed: true });
    },
  });

  const change = (patch: Partial<OnboardingContext>) => store.set(now => ({ ...now, ...patch }));
  const isSignedOut = () => store.get().signedIn === false;

  /**
   * Keeps the answers on the phone, because the app may be closed before the last page, without a
   * connection.
   */
  function keepUnsent(given: GivenAnswers) {
    const { session: account } = session.get();
    isToKeep = !account || !store.get().selfProfile;
    if (!account || isToKeep) return;
    hasKept = true;
    void saveAccountAnswers(account.user.id, given, heldAnswers());
  }

  const heldAnswers = () =>
    answersFromPreferences(store.get().base, store.get().selfProfile ?? undefined);

  /**
   * Shows the answers that are still to be sent in the questions, as before the app was closed. The pages
   * wait a moment for that: what came into a field later would mix with what is typed there. They don't wait
   * for the server, which may be silent.
   */
  async function showKept() {
    const { session: known, loading } = session.get();
    if (!store.get().signedIn || (!known && loading && (await loadSessionCache()))) return;
    const draft = await loadDraft();
    // Signing in leaves no draft of anybody else here.
    const account = known?.user.id ?? draft?.account;
    const kept = account ? unsentAnswers(draft, account) : {};
    if (session.get().session?.user.id === known?.user.id) {
      change({ answers: { ...kept, ...store.get().answers }, ready: true });
    }
  }

  /**
   * Sends the kept answers when the questionnaire is left before its end: sent later, they would
   * take the place of newer ones.
   */
  function sendKept() {
    const { token } = session.get();
    if (hasKept && token) void inTurn(() => flushDraft(token));
  }

  /** One write after the other; a failed one holds up nothing. Tells whether it succeeded. */
  function inTurn(task: () => Promise<unknown>): Promise<boolean> {
    const result = writes.then(task).then(
      () => true,
      () => false,
    );
    writes = result.then(() => undefined);
    return result;
  }

  /**
   * Sends by way of the draft, so that neither a silent server nor a closed app loses an answer.
   */
  async function sendAll(answers: OnboardingAnswers) {
    const { token, session: account } = session.get();
    if (!token || !account) return;
    const kept = saveAccountAnswers(account.user.id, { answers, completed: true }, heldAnswers());
    const sent = await inTurn(async () => {
      await kept;
      if (!(await flushDraft(token))) throw new Error('The answers are still to be sent');
      await session.get().refresh();
    });
    if (!sent) finished = null;
  }

  async function probeToken() {
    const mine = (probe = {});
    // A token that cannot be read must not lock anybody out.
    const token = await getAuthToken().catch(() => null);
    if (probe !== mine) return;
    if (token) {
      change({ signedIn: true });
      session.get().ensureLoaded();
      return showKept();
    }
    change({ signedIn: false });
    if (draftMerged) return;
    draftMerged = true;
    const draft = await claimDraft(null);
    const { answers, invite } = store.get();
    change({
      answers: { ...draft?.answers, ...answers },
      ...(!invite && { invite: unusedInvite(draft), declined: draft?.declined === true }),
      ready: true,
    });
  }

  async function offerStoredRole() {
    const scenario = await getOnboardingScenario();
    if (scenario === 'invite') change({ initialRole: 'coached' });
    if (scenario === 'coach') change({ initialRole: 'coach' });
  }

  const showPreferences = () => change({ base: preferencesOf(store.get().selfProfile?.id) ?? {} });

  function follow(selfProfile: Profile | null) {
    change({ selfProfile });
    showPreferences();
    if (isToKeep) keepUnsent({ answers: store.get().answers });
    if (selfProfile) void preferencesStore.refresh(selfProfile.id);
  }

  return {
    store,
    start() {
      questionnaireOpenStore.set({ isOpen: true });
      const stop = session.subscribe((now, before) => {
        if (now.token !== before.token) void probeToken();
        else if (now.session?.user.id !== before.session?.user.id || now.loading !== before.loading)
          void showKept();
        const own = findSelfProfile(now.profiles);
        if (own !== store.get().selfProfile) follow(own);
      });
      const stopPreferences = preferencesStore.store.subscribe(showPreferences);
      follow(findSelfProfile(session.get().profiles));
      void probeToken();
      void offerStoredRole();
      return () => {
        stop();
        stopPreferences();
        probe = {};
        sendKept();
        questionnaireOpenStore.set({ isOpen: false });
      };
    },
    rememberRoute(path) {
      if (isSignedOut() && path.startsWith('/onboarding')) void saveDraft({ route: path });
    },
  };
}
