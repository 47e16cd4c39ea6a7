import * as fc from 'fast-check';

import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import { asMergeBase } from '@/training-data/workout/merging/workoutBase';

import { DIARIES, PUPIL_DIARY } from './people';
import { storeOf } from './phonePair';
import { type Fate, resetSimulation, PhoneWorld } from './phoneWorld';
import { pickByNumber } from './player';
import { LONG_WAITS_MS } from './virtualClock';

const SECOND = 1000;

const byId = (a: { id: string }, b: { id: string }) => a.id.localeCompare(b.id);

/** Records the workout together with somebody else, and changes only exercises of his own. */
class Person {
  /** What takes back his last swaps and removals. */
  private readonly undos: (() => void)[] = [];

  constructor(
    readonly phone: PhoneWorld,
    private readonly own: Set<string>,
    /** Only one of two people may do it: the numbers of supersets mean something only together. */
    private readonly makesSupersets: boolean,
  ) {}

  get store() {
    return storeOf(this.phone);
  }

  private ownIn = ({ exercises }: LocalWorkout) => exercises.filter(({ id }) => this.own.has(id));

  /** What people have entered in his exercises; what the other brings goes last, so the order may differ. */
  seenIn = (workout: LocalWorkout | WorkoutDetail | null) =>
    asMergeBase(workout as LocalWorkout)
      .exercises.filter(({ id }) => this.own.has(id))
      .map(entry => ({ ...entry, sets: [...entry.sets].sort(byId) }))
      .sort(byId);

  does(deed: Deed, kg: number, which: number, how: number) {
    const { active } = this.store;
    const entry = active && pickByNumber(this.ownIn(active), which);
    if (entry) this[deed](entry, how, kg);
    // What has come in the place of his exercise is his too.
    const before = new Set(active?.exercises.map(({ id }) => id));
    for (const { id } of this.store.active?.exercises ?? []) if (!before.has(id)) this.own.add(id);
  }

  tick({ id, sets }: LocalWorkoutExercise, how: number, kg: number) {
    const set = pickByNumber(sets, how);
    if (!set || set.completed_at) return;
    this.store.updateSet(id, set.id, { actual_weight_kg: kg, actual_reps: 5 });
    this.store.toggleSet(id, set.id);
  }

  add({ id }: LocalWorkoutExercise) {
    this.store.addSet(id);
  }

  /** A done set would come back from the other phone: a tick too many is better than one too few. */
  remove({ id, sets }: LocalWorkoutExercise, how: number) {
    const set = pickByNumber(sets, how);
    const removal = set && !set.completed_at && sets[1] && this.store.removeSet(id, set.id);
    if (removal) this.undos.push(() => this.store.restoreSet(removal));
  }

  swap({ id }: LocalWorkoutExercise, how: number) {
    const undo = this.store.replaceExercise(id, how % 2 ? 'row' : 'press');
    if (undo) this.undos.push(() => this.store.undoReplace(undo));
  }

  undo() {
    this.undos.pop()?.();
  }

  intensify({ id }: LocalWorkoutExercise, how: number) {
    this.store.setIntensity(id, how % 2 ? 'light' : 'heavy');
  }

  regroup({ id, superset_group }: LocalWorkoutExercise, how: number) {
    const { active } = this.store;
    const other = active && pickByNumber(this.ownIn(active), how);
    if (!this.makesSupersets) return;
    if (superset_group != null) this.store.splitSuperset(superset_group);
    else if (other && other.id !== id) this.store.joinSuperset(id, other.id);
  }

  leave() {
    this.phone.setOnline(!this.phone.online);
  }
}

const DEEDS = [
  'tick',
  'add',
  'remove',
  'swap',
  'undo',
  'intensify',
  'regroup',
  'leave',
] as const satisfies (keyof Person)[];
type Deed = (typeof DEEDS)[number];

const FATES: Fate[] = ['fine', 'slow', 'late', 'lost', 'reply lost', 'server error', 'busy'];
const fates = fc.array(fc.constantFrom(...FATES), { maxLength: 6, size: 'max' });
const step = fc.record({
  who: fc.nat(1),
  does: fc.constantFrom(...DEEDS),
  which: fc.nat(5),
  how: fc.nat(5),
  /** Seconds until the next step. */
  wait: fc.oneof(
    { weight: 20, arbitrary: fc.constantFrom(0, 0, 1, 7, 40) },
    { weight: 1, arbitrary: fc.constantFrom(...LONG_WAITS_MS.map(ms => ms / SECOND)) },
  ),
});
const story = fc.record({
  steps: fc.array(step, { maxLength: 25, size: 'max' }),
  fates: fc.tuple(fates, fates),
});

test('of two who record one workout, nobody changes what only the other has entered', async () => {
  const isKept = fc.asyncProperty(story, async ({ steps, fates: [first, second] }) => {
    resetSimulation();
    const phone = new PhoneWorld();
    const other = new PhoneWorld(undefined, phone);
    phone.open(PUPIL_DIARY);
    other.open(DIARIES[1]);
    await phone.pass(SECOND);
    storeOf(phone).startWorkout();
    storeOf(phone).addExercises(['squat', 'press', 'row', 'squat', 'press', 'row']);
    await phone.pass(2 * SECOND);
    const { id = '', exercises = [] } = storeOf(phone).active ?? {};
    void storeOf(other).takeLead(id);
    await phone.pass(2 * SECOND);
    const ids = exercises.map(entry => entry.id);
    const people = [
      new Person(phone, new Set(ids.slice(0, 3)), true),
      new Person(other, new Set(ids.slice(3)), false),
    ];
    phone.fates = [...first];
    other.fates = [...second];

    for (const [kg, { who, does, which, how, wait }] of steps.entries()) {
      pickByNumber(people, who)?.does(does, kg, which, how);
      await phone.pass(wait * SECOND);
    }
    const entered = people.map(({ seenIn, store }) => seenIn(store.active));

    for (const one of [phone, other]) {
      one.fates = [];
      one.setOnline(true);
    }
    for (let round = 0; round < 4; round += 1) {
      await phone.pass(40 * SECOND);
      for (const { store } of people) {
        store.retrySync();
        void store.refreshHistory();
      }
    }
    const stored = phone.server.get(id);
    expect(people.map(({ seenIn }) => seenIn(stored))).toEqual(entered);
  });
  await fc.assert(isKept, { numRuns: 200, seed: 1 });
}, 600_000);
