import * as fc from 'fast-check';

import { ApiError } from '@/api/errors';
import { dayKey } from '@/foundation/language/days';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { AuthSession, Profile } from '@/records/accountRecords';
import type { TrainingPreferences, WorkoutDetail } from '@/records/workoutRecords';
import { growthOf, windowStart } from '@/training-data/strength';
import { deviceTimeZone, streakModel, weekGoalFromPreferences } from '@/training-data/weekStreak';
import { finishedExerciseViews } from '@/training-data/workout/knownMaxima';
import { workoutForEditor } from '@/training-data/workout/merging/editedWorkout';
import { addExercises, asLocal, updateSet } from '@/training-data/workout/pastWorkout';
import { recordedAtOf } from '@/workout-ui/one-rep-max/manualOneRm';

import type { RunningServer } from '../server/createServer';
import { ask, idOf, type Person, register, start } from '../server/tests/world';
import { dayFault } from './expectedWorkout';
import { createPhone, type Phone } from './realPhone';
import {
  bestOf,
  liftHistoryOf,
  growthIn,
  oneRmHistoryFrom,
  mondayOf,
  recordFlags,
  streakOf,
  type TypedMaximum,
} from './recount';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const EXERCISES = ['barbell_bench_press', 'back_squat'].map(idOf);
const PAUSES = [10 * MINUTE, 3 * HOUR, DAY, 2 * DAY, 6 * DAY, 60 * DAY];

interface Step {
  does: keyof typeof DEEDS;
  phone: number;
  which: number;
  kg: number;
}

let server: RunningServer;
let anna: Person;
let account: string;
let now = Date.parse('2024-01-10T12:00:00Z');

beforeAll(async () => {
  // The clock never stands still, so nothing is stored at the same moment.
  server = await start({ now: () => new Date((now += 1)) });
  anna = await register(server.url, 'anna');
  account = (await request<AuthSession>('GET', '/auth/session')).user.id;
});

const pick = <T>(list: readonly T[], which: number): T | undefined => list[which % list.length];

async function request<T>(method: string, path: string, body?: object): Promise<T> {
  const answer = await ask<T>(server.url, method, path, body, anna.token);
  const { detail } = (answer.body ?? {}) as { detail?: unknown };
  if (answer.status >= 400) throw new ApiError(answer.status, detail);
  return answer.body;
}

/** One person's diary with all that was done in it. */
class Life {
  readonly phones: Phone[];
  readonly typed: TypedMaximum[] = [];
  readonly goals: { monday: number; days: number }[] = [];
  /** The server takes uploads, and its answers get lost. */
  isDeaf = false;
  readonly lost: unknown[] = [];
  private readonly turns = new Map<string, number>();
  private turn = 0;

  constructor(readonly diary: Profile) {
    this.phones = [this.newPhone(), this.newPhone()];
  }

  newPhone = () =>
    createPhone({
      account,
      diary: this.diary,
      now: () => now,
      disk: createMemoryDisk(),
      ask: async <T>(method: string, path: string, body?: object) => {
        const asked = request<T>(method, path, body);
        if (method === 'PUT' && this.isDeaf) {
          this.lost.push(await asked.catch(String));
          throw new Error('Network request failed');
        }
        const answer = await asked;
        const [, place, id = ''] = path.split(/[/?]/);
        if (place !== 'workouts') return answer;
        if (method === 'PUT' && !this.turns.has(id)) this.turns.set(id, this.next());
        if (method === 'DELETE') this.turns.delete(id);
        return answer;
      },
    });

  next = () => (this.turn += 1);
  turnOf = (id: string) => this.turns.get(id) ?? 0;
}

/** A time at which past workouts are entered: few, so that they touch and coincide. */
const pastStart = (which: number) => {
  const day = new Date(now - (1 + (which % 3)) * DAY);
  return day.setHours(10 + (which % 2), 0, 0, 0);
};

async function doneWorkout({ store }: Phone, which: number) {
  const row = pick(store().history?.filter(({ status }) => status === 'done') ?? [], which);
  if (!row) return null;
  await store()
    .showFinished(row.id)
    .catch(() => undefined);
  const { lastFinished } = store();
  return lastFinished?.id === row.id ? workoutForEditor(asLocal(lastFinished)) : null;
}

const DEEDS = {
  pass: (_life, _phone, which) => void (now += pick(PAUSES, which) ?? 0),
  begin: (_life, { store }) => store().startWorkout(),
  lift(_life, { store }, which, kg) {
    if (!store().active) return;
    now += MINUTE;
    store().addExercises([pick(EXERCISES, which) ?? '']);
    const entry = store().active?.exercises.at(-1);
    const set = entry?.sets[0];
    if (!entry || !set) return;
    store().updateSet(entry.id, set.id, { actual_weight_kg: kg, actual_reps: 1 });
    store().toggleSet(entry.id, set.id);
  },
  finish: (_life, { store }) => store().finish(),
  past(_life, { store }, which, kg) {
    const start = pastStart(which);
    const draft = store().draftPastWorkout(new Date(start), new Date(start + HOUR));
    if (!draft) return;
    const lifted = withLift(draft, pick(EXERCISES, which) ?? '', kg);
    store().saveFinished({ ...lifted, opened: null }, true);
  },
  async edit(_life, phone, which, kg) {
    const workout = await doneWorkout(phone, which);
    if (!workout) return;
    const [first, ...others] = workout.exercises;
    if (!first) return;
    const sets = first.sets.map(set => ({ ...set, actual_weight_kg: kg }));
    phone.store().saveFinished({ ...workout, exercises: [{ ...first, sets }, ...others] });
  },
  async retime(_life, phone, which) {
    const workout = await doneWorkout(phone, which);
    const [from, to] = [pastStart(which), pastStart(which) + HOUR].map(at => new Date(at));
    if (workout && from && to) {
      phone.store().editFinishedTimes(workout.id, from.toISOString(), to.toISOString());
    }
  },
  async remove(_life, phone, which) {
    const workout = await doneWorkout(phone, which);
    if (workout) phone.store().deleteFinished(workout.id);
  },
  async type(life, _phone, which, kg) {
    const today = new Date(now);
    const recorded_at = recordedAtOf(dayKey(new Date(now - (which % 3) * DAY)), today);
    const entry = await request<TypedMaximum>('POST', `/profiles/${life.diary.id}/one-rms`, {
      exercise_id: pick(EXERCISES, which),
      one_rm_kg: kg,
      ...(recorded_at && { recorded_at, time_zone: deviceTimeZone() }),
    });
    if (!life.typed.some(({ id }) => id === entry.id)) {
      life.typed.push({ ...entry, turn: life.next() });
    }
  },
  async untype(life, _phone, which) {
    const entry = pick(life.typed, which);
    if (!entry) return;
    life.typed.splice(life.typed.indexOf(entry), 1);
    const path = `/profiles/${life.diary.id}/one-rms/${entry.exercise_id}/${entry.id}`;
    await request('DELETE', path);
  },
  async choose(life, _phone, which) {
    const days = 1 + (which % 4);
    await request('PUT', `/profiles/${life.diary.id}/week-goal`, {
      days_per_week: days,
      time_zone: deviceTimeZone(),
    });
    life.goals.push({ monday: mondayOf(now), days });
  },
  /** The exercise pages keep what they have shown. */
  async look(_life, phone) {
    for (const id of EXERCISES) await phone.historyOf(id);
  },
  leave: (_life, phone) => phone.setOnline(false),
  comeBack: (_life, phone) => phone.setOnline(true),
} satisfies Record<string, (life: Life, phone: Phone, which: number, kg: number) => unknown>;

/** The workout with one exercise more, as the editor adds it. */
function withLift(draft: ReturnType<typeof asLocal>, exerciseId: string, kg: number) {
  const workout = addExercises(draft, [exerciseId]);
  const [entry] = workout.exercises;
  const set = entry?.sets[0];
  const patch = { actual_weight_kg: kg, actual_reps: 1, completed_at: draft.finished_at };
  return entry && set ? updateSet(workout, entry.id, set.id, patch, new Map()) : workout;
}

async function play(life: Life, steps: readonly Step[]) {
  for (const { does, phone: at, which, kg } of steps) {
    const phone = pick(life.phones, at);
    if (!phone) continue;
    await DEEDS[does](life, phone, which, kg);
    await phone.settled();
    now += MINUTE;
  }
}

async function inNewLife(run: (life: Life) => Promise<void>) {
  const life = new Life(await request<Profile>('POST', '/profiles', { display_name: 'Анна' }));
  try {
    for (const phone of life.phones) await phone.settled();
    await run(life);
  } finally {
    for (const phone of life.phones) phone.end();
  }
}

/** All phones and the server tell the same as a plain re-count. */
async function compare(life: Life) {
  const { diary, phones } = life;
  const { items } = await request<{ items: { id: string }[] }>(
    'GET',
    `/workouts?profile_id=${diary.id}`,
  );
  const workouts = await Promise.all(
    items.map(({ id }) => request<WorkoutDetail>('GET', `/workouts/${id}`)),
  );
  expect(workouts.flatMap(workout => dayFault(workout) ?? [])).toEqual([]);
  const preferences = await request<TrainingPreferences>(
    'GET',
    `/profiles/${diary.id}/training-preferences`,
  );
  const facts = EXERCISES.map(id => liftHistoryOf(id, workouts, life.typed, life.turnOf));
  const expected = {
    maxima: facts.map(known => oneRmHistoryFrom(known).map(({ kg }) => kg)),
    best: facts.map(known => Math.max(0, ...known.map(bestOf))),
    growth: facts.map(known => growthIn(known, now)),
    streak: streakOf(workouts, life.goals, now),
    records: workouts.map(({ id }) => facts.map(known => recordFlags(known, id))),
  };
  for (const phone of phones) {
    await phone.settled();
    await phone.store().refreshHistory();
    await phone.settled();
    const { store } = phone;
    const histories = await Promise.all(EXERCISES.map(id => phone.historyOf(id)));
    const goal = weekGoalFromPreferences(preferences) ?? { goal: 3, changes: [] };
    const options = { now: new Date(now), goalChanges: goal.changes };
    const told = {
      maxima: histories.map(history => history?.items.map(item => item.one_rm_kg) ?? []),
      best: EXERCISES.map(id => store().recordBars[id] ?? 0),
      growth: histories.map(
        history => growthOf(history?.earned, windowStart(new Date(now)))?.delta ?? null,
      ),
      streak: streakModel(store().history ?? [], goal.goal, options).series,
      records: await Promise.all(workouts.map(({ id }) => recordsOn(phone, id))),
    };
    expect(told).toEqual(expected);
    expect(EXERCISES.map(id => store().oneRms[id])).toEqual(told.maxima.map(kgs => kgs.at(-1)));
  }
}

async function recordsOn({ store }: Phone, id: string) {
  const workout = asLocal(await store().fetchWorkout(id));
  const { catalogById, maximaFor } = store();
  const views = finishedExerciseViews(workout, catalogById, maximaFor(workout));
  return EXERCISES.map(exerciseId =>
    views
      .filter(view => view.local.exercise_id === exerciseId)
      .map(view => view.rows.filter(row => row.done).map(row => row.isRecord)),
  );
}

/** The marks that calendar and exercise pages show. */
const marksOf = ({ exercises = [] }: WorkoutDetail) =>
  EXERCISES.map(id =>
    exercises
      .filter(entry => entry.exercise_id === id)
      .map(({ sets = [] }) => sets.filter(set => set.completed_at).map(set => set.is_record)),
  );

const anySteps = (deeds: (keyof typeof DEEDS)[], phones: number, maxLength: number) =>
  fc.array(
    fc.record<Step>({
      does: fc.constantFrom('pass', 'begin', 'lift', 'lift', 'finish', ...deeds),
      phone: fc.nat(phones - 1),
      which: fc.nat(11),
      kg: fc.integer({ min: 90, max: 110 }),
    }),
    { maxLength, size: 'max' },
  );
const runs = { numRuns: Number(process.env.LIVES ?? 25), seed: Number(process.env.SEED ?? 1) };

test('records, maxima, growth and streak are what a plain re-count gives, on every phone', async () => {
  const isTrue = (steps: Step[]) =>
    inNewLife(async life => {
      await play(life, steps);
      for (const phone of life.phones) {
        phone.store().finish();
        phone.setOnline(true);
        phone.store().retrySync();
        await phone.settled();
      }
      life.phones.push(life.newPhone());
      await compare(life);
    });
  const lives = anySteps(Object.keys(DEEDS) as (keyof typeof DEEDS)[], 2, 40);
  await fc.assert(fc.asyncProperty(lives, isTrue), runs);
});

test('without a signal the phone tells the same records by itself', async () => {
  const isTrue = (before: Step[], after: Step[]) =>
    inNewLife(async life => {
      const [phone] = life.phones;
      if (!phone) return;
      await play(life, before);
      phone.store().finish();
      await phone.settled();
      await phone.store().refreshHistory();
      await phone.settled();
      phone.setOnline(false);
      await play(life, after);
      phone.store().finish();
      const { store } = phone;
      const workouts = await Promise.all(
        (store().history ?? []).map(({ id }) => store().fetchWorkout(id)),
      );
      const waiting = workouts.filter(({ id }) => !life.turnOf(id)).map(({ id }) => id);
      const queue = phone.waiting();
      const turnOf = (id: string) =>
        waiting.includes(id) ? 1e6 + queue.indexOf(id) : life.turnOf(id);
      const facts = EXERCISES.map(id => liftHistoryOf(id, workouts, [], turnOf));
      for (const workout of workouts) {
        const expected = facts.map(known => recordFlags(known, workout.id));
        expect(await recordsOn(phone, workout.id)).toEqual(expected);
        if (waiting.includes(workout.id)) expect(marksOf(workout)).toEqual(expected);
      }
    });
  const steps = anySteps(['past'], 1, 20);
  await fc.assert(fc.asyncProperty(steps, steps, isTrue), runs);
});

describe('records of the bench press', () => {
  const BENCH = EXERCISES[0] ?? '';
  const type = (life: Life, kg: number) =>
    request('POST', `/profiles/${life.diary.id}/one-rms`, { exercise_id: BENCH, one_rm_kg: kg });
  /** The marks of the newest workout's sets. */
  async function marks(
    { store }: Phone,
    id = store().active?.id ?? store().history?.[0]?.id ?? '',
  ) {
    const { active, catalogById, maximaFor } = store();
    const workout = active?.id === id ? active : asLocal(await store().fetchWorkout(id));
    return finishedExerciseViews(workout, catalogById, maximaFor(workout)).flatMap(view =>
      view.rows.filter(row => row.done).map(row => row.isRecord),
    );
  }
  async function onPhone(run: (life: Life, phone: Phone) => Promise<void>) {
    await inNewLife(async life => {
      const [phone] = life.phones;
      if (phone) await run(life, phone);
    });
  }
  async function lift(life: Life, phone: Phone, kg: number) {
    DEEDS.lift(life, phone, 0, kg);
    await phone.settled();
  }

  test('must beat a maximum typed in during the workout, at once and without a signal', () =>
    onPhone(async (life, phone) => {
      phone.store().startWorkout();
      phone.store().addExercises([BENCH]);
      await phone.settled();
      now += MINUTE;
      await type(life, 100);
      await phone.store().refreshHistory();
      phone.setOnline(false);
      await lift(life, phone, 80);
      await lift(life, phone, 101);
      expect(await marks(phone)).toEqual([false, true]);
      phone.store().finish();
      expect(await marks(phone)).toEqual([false, true]);
      phone.setOnline(true);
      await phone.settled();
      expect(await marks(phone)).toEqual([false, true]);
    }));

  test("don't compete with a workout that began later", () =>
    onPhone(async (life, phone) => {
      phone.store().startWorkout();
      phone.store().addExercises([BENCH]);
      await phone.settled();
      const other = life.phones[1] ?? phone;
      now += MINUTE;
      other.store().startWorkout();
      await lift(life, other, 100);
      other.store().finish();
      await other.settled();
      await phone.store().refreshHistory();
      const [entry] = phone.store().active?.exercises ?? [];
      const set = entry?.sets[0];
      if (!entry || !set) throw new Error('Nothing to do');
      phone.store().updateSet(entry.id, set.id, { actual_weight_kg: 80, actual_reps: 1 });
      phone.store().toggleSet(entry.id, set.id);
      expect(await marks(phone)).toEqual([true]);
    }));

  test('stay when they are written down as the new maximum', () =>
    onPhone(async (life, phone) => {
      phone.store().startWorkout();
      await lift(life, phone, 105);
      now += MINUTE;
      await type(life, 105);
      await phone.store().refreshHistory();
      expect(await marks(phone)).toEqual([true]);
      phone.store().finish();
      await phone.settled();
      expect(await marks(phone)).toEqual([true]);
    }));

  test('and loads to aim at: those of a running workout stay, whatever is typed before its exercise comes', () =>
    onPhone(async (life, phone) => {
      DEEDS.past(life, phone, 0, 80);
      await phone.settled();
      const { store } = phone;
      const aim = () => {
        const { active, catalogById, maximaFor } = store();
        return (
          active && finishedExerciseViews(active, catalogById, maximaFor(active))[0]?.referenceOneRm
        );
      };
      store().startWorkout();
      await phone.settled();
      for (const kg of [100, 120]) {
        now += MINUTE;
        await type(life, kg);
        await store().refreshHistory();
      }
      phone.setOnline(false);
      store().addExercises([BENCH]);
      expect([aim(), store().oneRms[BENCH]]).toEqual([80, 120]);
      phone.setOnline(true);
      await phone.settled();
      expect(aim()).toBe(80);
    }));

  test("don't compete with themselves after a lost answer", () =>
    onPhone(async (life, phone) => {
      phone.setOnline(false);
      phone.store().startWorkout();
      await lift(life, phone, 105);
      phone.store().finish();
      life.isDeaf = true;
      phone.setOnline(true);
      while (!life.lost.length) await new Promise(resolve => setTimeout(resolve, 1));
      await phone.store().refreshHistory();
      phone.setOnline(false);
      expect(phone.store().history).toMatchObject([{ status: 'done' }]);
      expect(phone.waiting()).toHaveLength(1);
      expect(await marks(phone)).toEqual([true]);
      life.isDeaf = false;
      phone.setOnline(true);
      await phone.settled();
      expect(await marks(phone)).toEqual([true]);
    }));

  test('stay on an older workout when a newer one is corrected without a signal', () =>
    onPhone(async (life, phone) => {
      DEEDS.past(life, phone, 0, 105);
      await phone.settled();
      phone.setOnline(false);
      DEEDS.past(life, phone, 2, 100);
      const older = phone.waiting()[0] ?? '';
      expect(await marks(phone, older)).toEqual([true]);
      await DEEDS.edit(life, phone, 0, 110);
      expect(phone.waiting()).toHaveLength(2);
      expect(await marks(phone, older)).toEqual([true]);
    }));
});

test('a past workout is saved with the intensity that its editor has shown', () =>
  inNewLife(async life => {
    const [phone] = life.phones;
    if (!phone) return;
    DEEDS.past(life, phone, 2, 80);
    DEEDS.past(life, phone, 0, 120);
    await phone.settled();
    const { store } = phone;
    const draft = store().draftPastWorkout(new Date(pastStart(1)), new Date(pastStart(1) + HOUR));
    if (!draft) return;
    const lifted = withLift(draft, EXERCISES[0] ?? '', 66);
    const shown = finishedExerciseViews(lifted, store().catalogById, store().maximaFor(lifted));
    store().saveFinished({ ...lifted, opened: null }, true);
    // 83 % of the maximum of then, 55 % of today's.
    expect(shown.map(view => view.suggestion)).toEqual(['heavy']);
    expect(store().lastFinished?.exercises).toMatchObject([{ intensity_level: 'heavy' }]);
  }));
