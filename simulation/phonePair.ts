import type { Profile } from '@/records/accountRecords';
import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, WorkoutStore } from '@/records/workoutTypes';

import { contentOf, dayFault, timesText } from './expectedWorkout';
import { PhoneWorld } from './phoneWorld';

const GONE = 'gone';
/**
 * Among typed values: the workout was deleted. A value may go with its workout, and come back with
 * it.
 */
const DELETED = 'deleted';

type Workout = LocalWorkout | WorkoutDetail;

/** Two phones on which the same workouts are changed, by one person or by two. */
export class PhonePair {
  readonly phones: PhoneWorld[];
  readonly ended = new Set<string>();
  /** By set: the value typed last. There are several when neither phone had seen the other's. */
  private readonly typed = new Map<string, Set<string>>();
  /** By value its plan, which drops it and tells so when it is carried out elsewhere. */
  private readonly planned = new Map<string, string>();
  private readonly begun = new Set<string>();
  /** Recorded on both phones: they may stay when one deletes them unaware of the other. */
  private readonly shared = new Set<string>();
  /** Deleted last. True: it must still be there, because the other phone had changed it unseen. */
  private readonly deleted = new Map<string, boolean>();
  /**
   * Not compared: deleted here and ended there, a workout keeps the times of its first end, and begun on
   * both phones its first start.
   */
  private readonly unsure = new Set<string>();
  /** Workouts that somebody took over from another person, who can't end them any more, and their times. */
  private readonly takenOver = new Set<string>();
  private said = 0;

  /** `diaries`: the diary as it is opened on each phone. */
  constructor(diaries: readonly [Profile, Profile]) {
    const phone = new PhoneWorld();
    this.phones = [phone, new PhoneWorld(undefined, phone)];
    this.phones.forEach((one, index) => one.open(diaries[index] ?? one.diary));
  }

  say = () => (this.said += 1);

  /** The user has made `after` of what was on the screen. */
  saw(before: Workout | null | undefined, after: Workout) {
    const was = before ? partsOf(before) : new Map<string, string>();
    const is = partsOf(after);
    for (const id of new Set([...was.keys(), ...is.keys()])) {
      const [old, now] = [was.get(id) ?? GONE, is.get(id) ?? GONE];
      if (old === now) continue;
      const values = this.typed.get(id) ?? new Set();
      values.delete(old);
      values.delete(DELETED);
      this.typed.set(id, values.add(now));
      if (after.status === 'planned') this.planned.set(id, after.id);
      else this.planned.delete(id);
    }
    const isBegunTwice = before?.status === 'planned' && this.begun.has(after.id);
    if (isBegunTwice && after.status === 'in_progress') {
      this.takes(after.id);
      this.unsure.add(`times of ${after.id}`);
    }
    if (after.status !== 'planned') this.begun.add(after.id);
    if (after.status === 'done') this.ended.add(after.id);
    this.deleted.delete(after.id);
  }

  takes(id: string) {
    this.shared.add(id);
    if (!this.deleted.get(id)) this.deleted.delete(id);
    const people = new Set(this.phones.map(({ account }) => account));
    if (people.size > 1) this.takenOver.add(id).add(`times of ${id}`);
  }

  /** The user deletes what he sees on this phone. */
  deletes(phone: PhoneWorld, shown: Workout) {
    const { id } = shown;
    const seen = partsOf(shown);
    const stored = phone.server.find(id);
    const there = stored ? partsOf(stored) : new Map<string, string>();
    const others = this.phones.filter(other => other !== phone);
    const unseen = [...there].filter(
      ([part, value]) => value !== seen.get(part) && this.typed.get(part)?.has(value),
    );
    /** True when only the other phone has changed the value. If both have, either value may win. */
    const isNews = ([part]: [string, string]) => !this.typed.get(part)?.has(seen.get(part) ?? GONE);
    const mustStay = stored !== undefined && (isFurther(stored, shown) || unseen.some(isNews));
    this.deleted.delete(id);
    this.ended.delete(id);
    this.unsure.add(`times of ${id}`);
    const mayStay =
      unseen.length > 0 || this.shared.has(id) || others.some(other => holds(other, id));
    const isDeletedThere = others.some(({ state }) => state.pendingDeletes.includes(id));
    if (!isDeletedThere && (mustStay || !mayStay)) this.deleted.set(id, mustStay);
    for (const part of [...seen.keys(), ...there.keys()]) {
      const typed = this.typed.get(part);
      if (typed?.has(seen.get(part) ?? GONE)) typed.add(DELETED);
    }
  }

  edit(phone: PhoneWorld, run: (store: WorkoutStore) => void) {
    const { active } = storeOf(phone);
    run(storeOf(phone));
    const after = storeOf(phone).active;
    if (active && after) this.saw(active, after);
  }

  private forget(id: string, value: string) {
    const values = this.typed.get(id);
    if (values?.delete(value) && values.size === 0) this.typed.delete(id);
  }

  /** Other sets may follow this one: what the app fills in there is nobody's word. */
  editSet(phone: PhoneWorld, setId: string, run: (store: WorkoutStore) => void) {
    const { active } = storeOf(phone);
    run(storeOf(phone));
    const after = storeOf(phone).active;
    const typed = after?.exercises.flatMap(({ sets }) => sets).find(({ id }) => id === setId);
    if (!active || !after || !typed) return;
    const filled = contentOf(after).sets;
    for (const [id, old] of contentOf(active).sets) {
      if (id !== setId && filled.get(id) !== old) this.forget(id, old);
    }
    const exercises = active.exercises.map(entry => ({
      ...entry,
      sets: entry.sets.map(set => (set.id === setId ? typed : set)),
    }));
    this.saw(active, { ...active, exercises });
  }

  check() {
    const [phone] = this.phones;
    const workouts = phone?.server.workouts ?? [];
    const parts = new Map(workouts.flatMap(workout => [...partsOf(workout)]));
    const entries = new Set(workouts.flatMap(workout => [...contentOf(workout).entries.keys()]));

    const ticks = workouts.flatMap(({ exercises }) =>
      exercises.flatMap(({ sets }) => sets.flatMap(set => set.completed_at ?? [])),
    );
    /** A workout that has ended lasts until a set that comes late from the other phone. */
    const isLater = (id: string, value: string) =>
      id.startsWith('times') && ticks.some(tick => value.endsWith(`–${tick}`));

    const setIn = (value: string) =>
      value.startsWith('[') ? (JSON.parse(value) as [entry: string, done: string | null]) : null;
    /** A set that isn't done goes with its exercise when that is removed. */
    const isLeftOpen = (value: string) => {
      const [entry, done] = setIn(value) ?? [];
      return done === null && !entries.has(entry ?? '');
    };
    const mayBe = (value: string, typed: ReadonlySet<string>) => {
      if (typed.has(DELETED)) return true;
      if (value === GONE) return [...typed].every(isLeftOpen);
      // An exercise comes back with all that isn't done when others have added to it.
      return typed.size > 1 || (typed.has(GONE) && !setIn(value)?.[1]);
    };
    for (const [id, typed] of this.typed) {
      if (this.begun.has(this.planned.get(id) ?? '')) continue;
      if (this.unsure.has(id) || this.takenOver.has(id)) continue;
      // A comment on a deleted workout can't be kept, and the coach reads why.
      if (id.startsWith('comment') && !workouts.some(one => id.endsWith(one.id))) continue;
      const value = parts.get(id) ?? GONE;
      if (!typed.has(value) && !mayBe(value, typed) && !isLater(id, value)) {
        throw new Error(`${id} is ${value}, not ${[...typed].join(' or ')}`);
      }
    }
    for (const workout of workouts) {
      const fault = dayFault(workout);
      if (fault) throw new Error(`The workout ${workout.id} ${fault}`);
    }
    const mustBeDone = (id: string) => this.ended.has(id) && !this.takenOver.has(id);
    const open = workouts.find(({ id, status }) => mustBeDone(id) && status !== 'done');
    if (open) throw new Error(`The workout ${open.id} is ${open.status}, not done`);
    for (const [id, mustStay] of this.deleted) {
      if (mustStay === workouts.some(workout => workout.id === id)) continue;
      throw new Error(`The workout ${id} ${mustStay ? 'is gone with unseen changes' : 'is back'}`);
    }
  }
}

/** The workout store as the phone's screens see it. */
export const storeOf = ({ service }: PhoneWorld) => service.store.get();

const ORDER = ['planned', 'in_progress', 'done'];
const isFurther = (a: Workout, b: Workout) => ORDER.indexOf(a.status) > ORDER.indexOf(b.status);

/** Something of this workout is still to be sent. */
const holds = ({ state: { active, outbox } }: PhoneWorld, id: string) =>
  active?.id === id || outbox.some(entry => entry.id === id);

const supersetsOf = ({ exercises = [] }: Workout) =>
  exercises.map(entry => entry.superset_group).join();
const levelsOf = ({ exercises = [] }: Workout) =>
  exercises.map(entry => [`level of ${entry.id}`, entry.intensity_level ?? ''] as const);
const commentsOf = ({ coach_note }: Workout) => coach_note?.split('\n') ?? [];

/** The sets of a workout, its day, title and supersets, its times and the lines of the coaches' comments, by id. */
const partsOf = (workout: Workout) =>
  new Map([
    ...contentOf(workout).sets,
    ...levelsOf(workout),
    [`day of ${workout.id}`, workout.scheduled_on ?? ''],
    [`title of ${workout.id}`, workout.title ?? ''],
    ...commentsOf(workout).map(line => [`comment ${line} on ${workout.id}`, line] as const),
    ...(workout.status === 'planned'
      ? [[`supersets of ${workout.id}`, supersetsOf(workout)] as const]
      : []),
    ...(workout.status === 'done' ? [[`times of ${workout.id}`, timesText(workout)] as const] : []),
  ]);
