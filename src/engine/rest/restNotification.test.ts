import {
  nextSetText,
  restNext,
  restNotificationPayload,
  restNotificationStep,
} from '@/engine/rest/restNotification';
import { createRestNotifier, type RestFacts } from '@/engine/rest/restNotificationService';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { ExerciseKind, SetRecord } from '@/records/workoutRecords';
import type { RestState } from '@/records/workoutTypes';
import {
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const START = 1_000_000;
const catalogById = new Map(
  ['a', 'b', 'c'].map(id => [`${id}-exercise`, sampleExercise(`${id}-exercise`)]),
);
const rest: RestState = {
  workoutId: 'workout',
  workoutExerciseId: 'a',
  setId: 'a1',
  startedAt: START,
  extraS: 0,
};
const facts = {
  enabled: true,
  rest,
  restWindow: { lo: 90, hi: 120 },
  autoStop: 5,
  active: sampleWorkout([sampleEntry('a', 'xo')]),
  catalogById,
  athleteName: null,
};
const plain = (text: string | undefined) => text?.replaceAll('\u00A0', ' ');

test('the notification tells the moments of the rest and what follows', () => {
  const payload = restNotificationPayload({ ...facts, now: START, athleteName: 'Анна' });
  expect(payload).toMatchObject({
    key: `workout:a1:${START}`,
    windowAt: START + 90_000,
    windowEndAt: START + 120_000,
    stopAt: START + 390_000,
    titles: { window: 'Следующий подход' },
    text: 'Анна · a-exercise',
  });
  expect(restNotificationPayload({ ...facts, now: START, autoStop: null })?.stopAt).toBeNull();
  const none = [
    { now: START + 390_000 },
    { enabled: false },
    { active: sampleWorkout([], { id: 'other' }) },
    { active: sampleWorkout([sampleEntry('b')]) },
  ];
  for (const patch of none) {
    expect(restNotificationPayload({ ...facts, now: START, ...patch })).toBeNull();
  }
  expect([undefined, null, payload].map(last => restNotificationStep(last, null)?.kind)).toEqual([
    'hide',
    undefined,
    'hide',
  ]);
});

test.each([
  ['the next round', ['xxo', 'xxo'], 'А1 · a-exercise'],
  ['the other member', ['xo', 'oo'], 'А2 · b-exercise'],
  ['no round left', ['xx', 'xx'], 'Новый круг · А1 · a-exercise'],
])('in a superset: %s', (_, sets, line) => {
  const members = sets.map((marks, index) =>
    sampleEntry('ab'.charAt(index), marks, { superset_group: 1 }),
  );
  const workout = sampleWorkout([...members, sampleEntry('c')]);
  expect(restNext(workout, 'a', catalogById)?.line).toBe(line);
  const done = sampleWorkout([sampleEntry('a', 'xx')]);
  expect(restNext(done, 'a', catalogById)?.line).toBe('Все подходы сделаны');
});

test.each<[ExerciseKind, Partial<SetRecord>, string]>([
  ['weight_reps', { actual_weight_kg: 80, actual_reps: 8 }, '80 кг × 8'],
  ['weighted_bodyweight', { actual_weight_kg: 10, actual_reps: 5 }, '+10 кг × 5'],
  ['assisted_bodyweight', { actual_weight_kg: 20 }, 'противовес 20 кг'],
  ['weight_reps', { actual_reps: 12 }, '12 повторений'],
  ['bodyweight_reps', { actual_reps: 22, actual_weight_kg: 5 }, '22 повторения'],
  ['bodyweight_reps', {}, ''],
  ['time', { actual_duration_s: 3725 }, '1 ч 2 мин'],
  ['time', { actual_duration_s: 65 }, '1 мин 5 с'],
  ['time', { actual_duration_s: 3605 }, '1 ч'],
  ['distance_time', { actual_distance_m: 800, actual_duration_s: 0 }, '800 м'],
])('the values of a set: %s %j', (kind, fields, text) => {
  expect(plain(nextSetText(kind, sampleSet('1', fields)))).toBe(text);
});

const settled = () => new Promise(setImmediate);

/** A phone whose user answers the question about notifications. */
function phone(granted: boolean, answer = granted, kept = new Map<string, string>()) {
  const calls: string[] = [];
  const extended: number[] = [];
  let seconds = 0;
  let press: (key: string) => void = () => undefined;
  let wake: () => void = () => undefined;
  const notifier = createRestNotifier(
    {
      show: ({ windowAt }) => calls.push(`show ${(windowAt - START) / 1000}`),
      hide: () => calls.push('hide'),
      takeExtension() {
        const taken = seconds;
        seconds = 0;
        return taken;
      },
      getPermission: async () => ({ granted }),
      async requestPermission() {
        calls.push('ask');
        return { granted: answer };
      },
      onExtend(listener) {
        press = listener;
        return { remove: () => undefined };
      },
      getTrialMode: () => '',
      setTrialMode: () => undefined,
    },
    {
      disk: createMemoryDisk(kept),
      now: () => START,
      onForeground(listener) {
        wake = listener;
        return () => undefined;
      },
    },
  );
  notifier.start();
  const follow = async (patch: Partial<RestFacts> = {}) => {
    const extendRest = (more: number) => extended.push(more);
    notifier.follow({ ...facts, ready: true, extendRest, ...patch });
    await settled();
  };
  /** Without a key the app sleeps and doesn't hear of it. */
  const extend = (key?: string) => {
    seconds += 30;
    if (key) press(key);
  };
  return { calls, kept, follow, extend, extended, wake };
}

test('the notification follows the rest', async () => {
  const { calls, follow, extend, extended, wake } = phone(true);
  await follow({ ready: false, rest: null });
  expect(calls).toEqual([]);
  await follow({ rest: null });
  extend();
  await follow();
  await follow({ catalogById: new Map(catalogById) });
  extend('another rest');
  extend(`workout:a1:${START}`);
  extend();
  wake();
  expect(extended).toEqual([30, 60, 30]);
  await follow({ restWindow: { lo: 150, hi: 180 } });
  await follow({ ready: false, rest: null });
  expect(calls).toEqual(['hide', 'show 90', 'show 150', 'hide']);
});

test('the user is asked at the first rest only, and whenever he switches the timer on', async () => {
  const first = phone(false);
  await first.follow();
  await first.follow({ rest: { ...rest, startedAt: START + 1 } });
  expect(first.calls).toEqual(['hide', 'ask']);

  const later = phone(false, true, first.kept);
  await later.follow({ enabled: false });
  await later.follow({ enabled: false });
  expect(later.calls).toEqual(['hide']);
  await later.follow();
  expect(later.calls).toEqual(['hide', 'ask', 'show 90']);
});
