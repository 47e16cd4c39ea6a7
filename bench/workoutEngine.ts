/*
 * Checks that ticking a set stays cheap: in time, in keys written to the phone's memory and in
 * requests to the server. The timed figures compare two cases through `ratio`, which runs them
 * alternately and takes the median of the quotients, while the keys and requests are plain counts.
 * `turn` separates the steps, because the store's writing is waited for and not done within the
 * call that changes it.
 */
import { DEFAULT_APP_SETTINGS } from '@/foundation/settings/appSettings';

import { PhoneWorld } from '../simulation/phoneWorld';
import type { Line } from './line';
import {
  openPhoneDiary,
  type Phone,
  phoneWith,
  createHistoryRows,
  workoutWith,
} from './shared/phone';
import { median } from './shared/timing';

export const whoBenefits = 'athletes';

const turn = () => new Promise<void>(done => setImmediate(done));
/** Milliseconds of a tick until its text has been handed to the phone's memory. */
async function tickTime(phone: Phone): Promise<number> {
  // The rounds step through exercises and sets together. With 5 exercises of 4 sets they reach all
  // 20 sets, each 20 times; with 40 of 12 they reach 120 different sets before repeating.
  await openPhoneDiary(phone);
  const { store } = phone.service;
  const entries = store.get().active?.exercises ?? [];
  const times: number[] = [];
  for (let round = 0; round < 400; round += 1) {
    const entry = entries[round % entries.length];
    const set = entry?.sets[round % entry.sets.length];
    // Lets what the round before has left over run now, outside the time that is measured.
    await turn();
    const start = performance.now();
    store.get().toggleSet(entry?.id ?? '', set?.id ?? '');
    await turn();
    times.push(performance.now() - start);
  }
  return median(times);
}

/** The two take turns, so that a busy machine slows both. */
async function ratio(a: () => Promise<number>, b: () => Promise<number>): Promise<number> {
  // Dividing within a round keeps a slow spell out of the result: 6 ms against 3 and 12 ms against
  // 6 both give 2.
  const ratios: number[] = [];
  for (let round = 0; round < 9; round += 1) ratios.push((await a()) / (await b()));
  return median(ratios);
}

async function keysOfTick(): Promise<[plain: number, withRest: number]> {
  const phone = phoneWith([], workoutWith(1, 2));
  await openPhoneDiary(phone);
  const { store } = phone.service;
  const [entry] = store.get().active?.exercises ?? [];
  const [first, second] = entry?.sets ?? [];
  // Waits first, so that earlier writes land before the list is emptied, and waits again for those
  // of `run`. The set counts a key once, however often it was written.
  const count = async (run: () => void) => {
    await turn();
    phone.written.length = 0;
    run();
    await turn();
    return new Set(phone.written).size;
  };
  // This tick has to come before the settings below switch the rest timer off. The second set
  // serves the plain tick, as the first has already been toggled.
  const withRest = await count(() => store.get().toggleSet(entry?.id ?? '', first?.id ?? ''));
  phone.service.configure({
    settings: { ...DEFAULT_APP_SETTINGS, restTimerEnabled: false },
    ready: true,
    update: () => undefined,
    goal: null,
  });
  const plain = await count(() => store.get().toggleSet(entry?.id ?? '', second?.id ?? ''));
  return [plain, withRest];
}

/** A workout with two minutes between its ticks. */
async function requestsOfWorkout(): Promise<number> {
  const world = new PhoneWorld();
  await world.pass(1000);
  // What the phone asks for in its first second is not part of the workout.
  world.requests = 0;
  // Reads the state anew at each use, because the exercise and the sets come into it only through
  // the calls below.
  const store = () => world.service.store.get();
  store().startWorkout();
  store().addExercises(['squat']);
  for (let tick = 0; tick < 10; tick += 1) {
    const [entry] = store().active?.exercises ?? [];
    const id = store().addSet(entry?.id ?? '') ?? '';
    store().updateSet(entry?.id ?? '', id, { actual_weight_kg: 60, actual_reps: 8 });
    store().toggleSet(entry?.id ?? '', id);
    await world.pass(120_000);
  }
  store().finish();
  await world.pass(60_000);
  return world.requests;
}

export default async function engine(): Promise<Line[]> {
  // The rows are made once and shared, but each timed run gets a phone and a workout of its own,
  // so ticks do not pile up from one run to the next.
  const long = createHistoryRows(5000);
  const short = createHistoryRows(50);
  const text = JSON.stringify(long);
  const usual = () => workoutWith(5, 4);
  const [plain, withRest] = await keysOfTick();
  return [
    {
      name: 'A tick with 5,000 workouts in the history, against 50',
      value: await ratio(
        () => tickTime(phoneWith(long, usual())),
        () => tickTime(phoneWith(short, usual())),
      ),
      limit: 1.5,
    },
    {
      name: 'A tick in a workout of 40 exercises with 12 sets, against 5 with 4',
      value: await ratio(
        () => tickTime(phoneWith(short, workoutWith(40, 12))),
        () => tickTime(phoneWith(short, usual())),
      ),
      limit: 5,
    },
    { name: 'Keys written by a tick', value: plain, limit: 1 },
    { name: 'Keys written by a tick that starts a rest', value: withRest, limit: 2 },
    {
      name: 'Requests of a workout with ten ticks',
      value: await requestsOfWorkout(),
      limit: 13,
    },
    {
      name: 'Ready from a stored diary of 5,000 workouts, against reading its text',
      value: await ratio(
        async () => {
          // The phone is made before the clock starts, so only the opening counts.
          const phone = phoneWith(long, null);
          const start = performance.now();
          await openPhoneDiary(phone);
          return performance.now() - start;
        },
        async () => {
          const start = performance.now();
          JSON.parse(text);
          return performance.now() - start;
        },
      ),
      limit: 3,
    },
  ];
}
