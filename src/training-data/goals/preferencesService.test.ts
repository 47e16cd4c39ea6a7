import {
  HOME_STEP_MS,
  resolveHomeRoute,
  savePreferences,
} from '@/training-data/goals/preferencesService';
import { preferencesStore } from '@/training-data/goals/preferencesStore';
import { buildPreferences } from '@/training-data/goals/questionnaire';
import { fitFromPreferences } from '@/training-data/goals/trainingFit';

type Answers = Record<string, unknown>;

/** Answers by method and path; a missing one is an error of the server, null is silence. */
function serve(answers: Answers) {
  const sent: { call: string; body: unknown }[] = [];
  global.fetch = async (input, init) => {
    const { pathname } = new URL(input as string, 'http://server');
    const call = `${init?.method} ${pathname}`;
    sent.push({ call, body: typeof init?.body === 'string' ? JSON.parse(init.body) : undefined });
    if (answers[call] === null) return new Promise(() => {});
    const status = call in answers ? 200 : 500;
    const headers = { 'content-type': 'application/json' };
    return new Response(JSON.stringify(answers[call] ?? {}), { status, headers });
  };
  return sent;
}

const realFetch = global.fetch;
afterEach(() => {
  global.fetch = realFetch;
  jest.useRealTimers();
});

const ME = { id: 'me', relationship: 'self', role: 'owner' };
const ATHLETE = { id: 'other', relationship: 'coach', role: 'editor' };
const NEWCOMER: Answers = {
  'GET /auth/session': { profiles: [ME] },
  'GET /profiles/me/training-preferences': { onboarding_completed: false },
  'GET /measurements': { items: [] },
  'GET /workouts': { items: [] },
};

test.each<[string, Answers, string]>([
  ['a newcomer', {}, '/onboarding'],
  [
    'who has answered',
    { 'GET /profiles/me/training-preferences': { onboarding_completed: true } },
    '/workout',
  ],
  ['who has a measurement', { 'GET /measurements': { items: [{}] } }, '/workout'],
  ['who has a workout', { 'GET /workouts': { items: [{}] } }, '/workout'],
  ['a coach', { 'GET /auth/session': { profiles: [ME, ATHLETE] } }, '/workout'],
  ['a coach without a diary', { 'GET /auth/session': { profiles: [ATHLETE] } }, '/workout'],
  ['anybody while the server fails', { 'GET /workouts': undefined }, '/workout'],
])('%s starts in the right place', async (_, rest, route) => {
  const answers = { ...NEWCOMER, ...rest };
  for (const call of Object.keys(answers)) if (answers[call] === undefined) delete answers[call];
  serve(answers);
  expect(await resolveHomeRoute('token')).toBe(route);
});

test('a silent server keeps nobody waiting', async () => {
  jest.useFakeTimers();
  serve({ ...NEWCOMER, 'GET /auth/session': null });
  const route = resolveHomeRoute('token');
  await jest.advanceTimersByTimeAsync(HOME_STEP_MS);
  expect(await route).toBe('/workout');
});

test('a save tells the first week’s days, and the goals follow it', async () => {
  const call = 'PUT /profiles/me/training-preferences';
  const sent = serve({ [call]: { days_per_week: 4, goals: ['strength'], experience: 'novice' } });
  const payload = buildPreferences({}, { weekGoal: 4, goals: ['strength'] }, true);
  await savePreferences('me', payload, true);
  await savePreferences('me', payload);
  const [first, second] = sent.map(({ body }) => body as { first_week_dates?: string[] });
  expect(first?.first_week_dates).toHaveLength(4);
  expect(second).not.toHaveProperty('first_week_dates');
  expect(preferencesStore.store.get().me?.known).toMatchObject({
    days_per_week: 4,
    goals: ['strength'],
  });
});

test.each([
  [['bodyweight'], null, [], 'Свой вес'],
  [['barbell', 'bodyweight'], 'novice', ['barbell', 'pullup'], 'Своё снаряжение · новичок'],
  [['full_gym'], 'intermediate', expect.any(Array), 'Зал · есть опыт'],
  [[], null, null, null],
])('the equipment %p with experience %p', (equipment, experience, items, label) => {
  const known = fitFromPreferences({ equipment, experience });
  expect([known.fit.equipment, known.label]).toEqual([items, label]);
});
