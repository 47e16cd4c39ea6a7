import type { ImperativeRouter } from 'expo-router';

import { clearAuthToken, setAuthToken } from '@/api/authTokenStorage';
import { apiClient } from '@/api/client';
import { putTrainingPreferencesProfilesProfileIdTrainingPreferencesPut } from '@/api/operations';
import { dayKey } from '@/foundation/language/days';
import { createStore } from '@/foundation/store/store';
import { readPendingFinale, setPendingFinale } from '@/onboarding/first-week/pendingFinaleStore';
import { flushDraft } from '@/onboarding/flushDraftService';
import { askInviteKind, inviteKinds } from '@/onboarding/inviteKindStore';
import { clearDraft, claimDraft, loadDraft, saveDraft } from '@/onboarding/onboardingDraftStore';
import { createOnboarding } from '@/onboarding/onboardingService';
import { completeSignIn } from '@/onboarding/sign-in/signInService';
import { apiBaseUrl } from '@/platform/build';
import { dialogQueue } from '@/platform/dialogQueue';
import { clearSessionCache } from '@/session/sessionCacheStore';
import { session } from '@/session/sessionService';
import type { SessionContext } from '@/session/sessionTypes';
import {
  loadPreferences,
  patchProfile,
  savePreferences,
} from '@/training-data/goals/preferencesService';
import { preferencesOf } from '@/training-data/goals/preferencesStore';
import { buildPreferences, type OnboardingAnswers } from '@/training-data/goals/questionnaire';

import { createServer, type RunningServer } from '../../server/createServer';

const ANSWERS: OnboardingAnswers = {
  role: 'self',
  gender: 'female',
  heightCm: 168,
  weightKg: 61.5,
  experience: 'mid',
  goals: ['strength'],
  weekGoal: 3,
};

const realFetch = globalThis.fetch;
let server: RunningServer;
let requests: string[] = [];
/** Says for each request whether the connection breaks before or after the server has worked. */
let fails: (call: string, index: number) => 'before' | 'after' | undefined;

beforeAll(async () => {
  server = await createServer();
  globalThis.fetch = async (url, init) => {
    const path = (url as string).replace(apiBaseUrl, '');
    const call = `${init?.method} ${path}`;
    const fault = fails(call, requests.push(call) - 1);
    if (fault === 'before') throw new TypeError('Network request failed');
    const answer = await realFetch(server.url + path, init);
    if (fault === 'after') throw new TypeError('Network request failed');
    return answer;
  };
});
afterAll(async () => {
  globalThis.fetch = realFetch;
  await server.close();
});
beforeEach(async () => {
  fails = () => undefined;
  requests = [];
  await clearDraft();
});

let people = 0;
async function register(ownDiary = true) {
  people += 1;
  const { token } = await apiClient.register(
    `Имя ${people}`,
    `p${people}@t.ru`,
    'secret12',
    ownDiary,
  );
  await setAuthToken(token);
  requests = [];
  return token;
}

async function diaryOf(token: string) {
  const { user, profiles } = await apiClient.session(token);
  const own = profiles.find(profile => profile.relationship === 'self');
  if (!own) return null;
  const { items } = await apiClient.measurements(token, own.id);
  const preferences = await loadPreferences(own.id);
  return {
    named: own.display_name === user.display_name,
    gender: own.gender,
    height: own.default_height_cm,
    weights: items.map(item => item.weight_kg),
    experience: preferences.experience,
    completed: preferences.onboarding_completed,
  };
}

const WHOLE = {
  named: true,
  gender: 'female',
  height: 168,
  weights: [61.5],
  experience: 'intermediate',
  completed: true,
};

async function coachInvite() {
  const coach = await register();
  const diary = await apiClient.createProfile(coach, { display_name: 'Спортсмен' });
  return (await apiClient.createProfileInvite(coach, diary.id)).code;
}

test('the server tells whom a code is for, and which one is over', async () => {
  const forAthlete = await coachInvite();
  const owner = await register();
  const { profiles } = await apiClient.session(owner);
  const invite = await apiClient.createProfileInvite(
    owner,
    profiles[0]?.id ?? '',
    'coach',
    'editor',
  );
  const codes = [forAthlete, invite.code, 'WRONG', 'SILENT'];
  fails = call => (call.endsWith('SILENT') ? 'before' : undefined);
  for (const code of codes) await askInviteKind(code);
  const kinds = inviteKinds.get();
  expect(codes.map(code => kinds[code])).toEqual(['athlete', 'coach', 'over', undefined]);
});

test('a connection that breaks at any request loses and doubles nothing', async () => {
  for (const moment of ['before', 'after'] as const) {
    for (let broken = 0; ; broken += 1) {
      const invite = await coachInvite();
      const token = await register(false);
      await saveDraft({ answers: ANSWERS, completed: true, invite });
      fails = (_, index) => (index === broken ? moment : undefined);
      const whole = await flushDraft(token, { ensureOwnProfile: true });
      fails = () => undefined;
      // The next start goes on without knowing that the account was new.
      expect(await flushDraft(token)).toBe(true);
      expect(await loadDraft()).toBeNull();
      expect(await diaryOf(token)).toEqual(WHOLE);
      if (whole) break;
    }
  }
});

test('an account in use keeps its answers, and the draft fills the gaps', async () => {
  const token = await register();
  const { profiles } = await apiClient.session(token);
  const id = profiles[0]?.id ?? '';
  await savePreferences(id, buildPreferences({}, { experience: 'pro' }, true));
  const older = { profile_id: id, measured_on: '2025-09-01', weight_kg: 80 };
  await apiClient.createManualMeasurement(token, older);
  await saveDraft({ answers: ANSWERS, completed: true, invite: 'WRONG' });
  await flushDraft(token, { ensureOwnProfile: false });
  expect(await diaryOf(token)).toEqual({
    ...WHOLE,
    experience: 'advanced',
    weights: [80, 61.5],
  });
  expect(dialogQueue.open()).toMatchObject({
    title: 'Не получилось подключиться',
    message: expect.stringMatching(/^Код не.найден или.истёк/),
  });
});

test('what was begun for one account goes to no other', async () => {
  const first = await register(false);
  await saveDraft({ answers: ANSWERS, completed: true });
  fails = call => (call.startsWith('POST /measurements') ? 'before' : undefined);
  expect(await flushDraft(first, { ensureOwnProfile: true })).toBe(false);

  const used = await register();
  const { profiles } = await apiClient.session(used);
  await savePreferences(profiles[0]?.id ?? '', buildPreferences({}, { experience: 'pro' }, true));
  fails = () => undefined;
  expect(await flushDraft(used, { ensureOwnProfile: false })).toBe(true);
  expect(await diaryOf(used)).toMatchObject({
    gender: null,
    height: null,
    weights: [],
    experience: 'advanced',
  });
  expect(await loadDraft()).toBeNull();
});

test('a connection that breaks right after the registration gives nobody else the answers', async () => {
  const signIn = async (token: string, newAccount = false) => {
    const account = (await apiClient.session(token)).user.id;
    const options = { account, newAccount, onAuthenticated: () => undefined };
    return () => completeSignIn({} as ImperativeRouter, async () => undefined, token, options);
  };
  const anna = await register();
  const boris = await register();
  const [annaSignsIn, borisSignsIn] = [await signIn(anna, true), await signIn(boris)];
  const week = { save: true, pick: ['a'], role: 'self' } as const;
  await saveDraft({ answers: ANSWERS, completed: true });
  await setPendingFinale({ ...week, pick: ['a'] });
  fails = () => 'before';
  await annaSignsIn();
  fails = () => undefined;

  await borisSignsIn();
  expect([await readPendingFinale(), await loadDraft()]).toEqual([null, null]);
  expect(await diaryOf(boris)).toMatchObject({ height: null, weights: [], completed: false });
  await annaSignsIn();
  expect(await diaryOf(anna)).toEqual(WHOLE);
  expect(await readPendingFinale()).toMatchObject(week);
});

test('a registration that got no answer makes nobody else a newcomer', async () => {
  await saveDraft({ answers: { experience: 'new' } });
  fails = () => 'before';
  await flushDraft('lost', { ensureOwnProfile: true });
  fails = () => undefined;

  const used = await register();
  const { profiles } = await apiClient.session(used);
  await savePreferences(profiles[0]?.id ?? '', buildPreferences({}, { experience: 'pro' }, true));
  await flushDraft(used, { ensureOwnProfile: false });
  expect(await diaryOf(used)).toMatchObject({ experience: 'advanced' });
});

test('answers given while the draft is on its way are sent as well', async () => {
  const token = await register();
  await saveDraft({ answers: ANSWERS });
  const both = [flushDraft(token, { ensureOwnProfile: true }), flushDraft(token)];
  fails = call => {
    if (!call.startsWith('POST /measurements')) return undefined;
    fails = () => undefined;
    void saveDraft({ answers: { ...ANSWERS, gender: 'male' } });
    return undefined;
  };
  expect(await Promise.all(both)).toEqual([true, true]);
  expect(await diaryOf(token)).toMatchObject({ gender: 'male', weights: [61.5] });
  expect(await loadDraft()).toBeNull();
});

test('a visit without an answer is forgotten without a request', async () => {
  const token = await register();
  await saveDraft({ route: '/onboarding' });
  expect(await flushDraft(token)).toBe(true);
  expect(await loadDraft()).toBeNull();
  expect(requests).toEqual([]);
});

async function openQuestionnaire(account = session.store) {
  const { store, start } = createOnboarding(account);
  const stop = start();
  while (!store.get().ready) await new Promise(resolve => setTimeout(resolve, 5));
  return { stop, now: () => store.get() };
}

test('signed out, the questionnaire goes on with what was answered before', async () => {
  await clearAuthToken();
  const first = await openQuestionnaire();
  first.now().update({ role: 'coached', gender: 'female' });
  first.now().update({ gender: undefined, heightCm: 168 });
  first.now().setInvite(' ABC ');
  first.stop();

  const second = await openQuestionnaire();
  expect(second.now()).toMatchObject({
    signedIn: false,
    answers: { role: 'coached', heightCm: 168 },
    invite: 'ABC',
  });
  second.now().setInvite('  ');
  second.stop();
  expect(await loadDraft()).not.toHaveProperty('invite');
});

test('signed in, nothing is written over preferences that could not be read', async () => {
  const token = await register();
  const { profiles } = await apiClient.session(token);
  await savePreferences(profiles[0]?.id ?? '', buildPreferences({}, { experience: 'pro' }, false));
  await session.store.get().startSession();

  fails = call => (/^GET .*training-preferences/.test(call) ? 'before' : undefined);
  requests = [];
  const { now, stop } = await openQuestionnaire();
  now().savePreferencesSoon(now().update({ weekGoal: 4 }));
  await now().finish();
  expect(requests.filter(call => !call.startsWith('GET'))).toEqual([]);

  fails = () => undefined;
  await now().finish();
  stop();
  expect(await diaryOf(token)).toMatchObject({ experience: 'advanced', completed: true });
});

test('answers of somebody signed in that could not be sent go out later, and only to them', async () => {
  const token = await register();
  await session.store.get().startSession();
  const { now, stop } = await openQuestionnaire();
  now().update({ gender: 'female', experience: 'mid', equipment: [] });
  fails = () => 'before';
  await now().finish();
  fails = () => undefined;
  expect(await flushDraft(token)).toBe(true);
  expect(await diaryOf(token)).toMatchObject({ experience: 'intermediate', completed: true });

  fails = () => 'before';
  now().update({ experience: 'pro' });
  await now().finish();
  stop();
  const draft = await loadDraft();
  await clearAuthToken();
  const signedOut = await openQuestionnaire();
  signedOut.stop();
  expect(signedOut.now().answers).toEqual({});
  expect(await loadDraft()).toBeNull();

  fails = () => undefined;
  const other = await register();
  await saveDraft(draft ?? {});
  await flushDraft(other, { ensureOwnProfile: false });
  expect(await diaryOf(other)).toMatchObject({ gender: null, experience: null });

  // Back again after answering something else signed out, the first account gets all of it.
  await saveDraft({ answers: { heightCm: 168 } });
  await setAuthToken(token);
  await claimDraft((await apiClient.session(token)).user.id);
  expect(await flushDraft(token, { ensureOwnProfile: false })).toBe(true);
  expect(await diaryOf(token)).toMatchObject({ experience: 'advanced', height: 168 });
  expect(await loadDraft()).toBeNull();
});

test('answers that have waited count at home, and take the place of nothing newer', async () => {
  const token = await register();
  const { profiles } = await apiClient.session(token);
  const id = profiles[0]?.id ?? '';
  const stored: OnboardingAnswers = { experience: 'new', goals: ['muscle'], equipment: [] };
  const first = await savePreferences(id, buildPreferences({}, stored, false));
  await session.store.get().startSession();
  const { now, stop } = await openQuestionnaire();
  fails = () => 'before';
  now().update({ experience: 'mid', goals: ['strength'], weekGoal: 4, gender: 'female' });
  await now().finish();
  expect(preferencesOf(id)).toMatchObject({
    onboarding_completed: true,
    experience: 'intermediate',
    days_per_week: 4,
  });

  // Meanwhile another phone answers two of the questions.
  fails = () => undefined;
  await putTrainingPreferencesProfilesProfileIdTrainingPreferencesPut(
    id,
    buildPreferences(first, { experience: 'pro' }, false),
  );
  await patchProfile(id, { gender: 'male' });
  expect(await flushDraft(token)).toBe(true);
  expect(await diaryOf(token)).toMatchObject({ gender: 'male', experience: 'advanced' });
  expect(preferencesOf(id)).toMatchObject({ goals: ['strength'], days_per_week: 4 });
  stop();
});

test('signed in, an app closed before the last page loses no answer', async () => {
  const token = await register();
  const { profiles } = await apiClient.session(token);
  const typed = { profile_id: profiles[0]?.id ?? '', measured_on: '2026-01-01', weight_kg: 90 };
  await apiClient.createManualMeasurement(token, typed);
  const today = dayKey(new Date());
  const mistaken = { ...typed, measured_on: today, weight_kg: 615, only_if_first: true } as const;
  await apiClient.createManualMeasurement(token, mistaken);
  await session.store.get().startSession();
  const { now, stop } = await openQuestionnaire();
  fails = () => 'before';
  now().savePreferencesSoon(now().update({ experience: 'mid' }));
  now().update({ gender: 'female' });
  // The diary has the wrong weight, and the right one could not be sent.
  now().update({ weightKg: 61.5 });
  // The page comes only with them, however late the phone has read whose they are.
  const { session: account } = session.store.get();
  const restarted = createStore<SessionContext>({
    ...session.store.get(),
    session: null,
    loading: true,
    ensureLoaded: () =>
      void setTimeout(() => restarted.set(it => ({ ...it, session: account })), 50),
  });
  const reopened = await openQuestionnaire(restarted);
  reopened.stop();
  expect(reopened.now().answers).toEqual({ experience: 'mid', gender: 'female', weightKg: 61.5 });

  // Where the phone has no session, nobody waits for a silent server.
  await clearSessionCache();
  const unknown = { session: null, profiles: [], loading: true, ensureLoaded: () => undefined };
  const silent = createStore<SessionContext>({ ...session.store.get(), ...unknown });
  const early = await openQuestionnaire(silent);
  expect(early.now().answers).toEqual(reopened.now().answers);
  early.now().update({ weekGoal: 4 });
  silent.set(it => ({ ...it, session: account, profiles }));
  early.stop();
  expect(await loadDraft()).toMatchObject({ answers: { gender: 'female', weekGoal: 4 } });
  fails = () => undefined;
  expect(await flushDraft(token)).toBe(true);
  expect(await diaryOf(token)).toMatchObject({
    gender: 'female',
    weights: [90, 61.5],
    experience: 'intermediate',
    completed: false,
  });
  stop();
});

test('a silent server keeps nobody on the last page', async () => {
  await register();
  await session.store.get().startSession();
  const { now, stop } = await openQuestionnaire();
  const usual = globalThis.fetch;
  globalThis.fetch = () => new Promise(() => {});
  jest.useFakeTimers();
  now().savePreferencesSoon(now().update({ weekGoal: 4 }));
  const leaving = now().finish();
  await jest.advanceTimersByTimeAsync(8000);
  await leaving;
  jest.useRealTimers();
  globalThis.fetch = usual;
  stop();
  expect(await loadDraft()).toMatchObject({ answers: { weekGoal: 4 }, completed: true });
});
