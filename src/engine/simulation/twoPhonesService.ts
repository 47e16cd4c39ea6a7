import { contentOf } from '@/engine/simulation/ledger';
import { countIds, EXERCISES, type Fate, PhoneWorld } from '@/engine/simulation/phoneWorldService';
import { pick } from '@/engine/simulation/playerService';
import { dayKey } from '@/foundation/language/days';
import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, WorkoutStore } from '@/records/workoutTypes';
import { newExercise, newWorkout } from '@/training-data/workout/localWorkout';
import { asLocal } from '@/training-data/workout/pastWorkout';
import { fromServer } from '@/training-data/workout/serverWorkout';
import { withTakenBack } from '@/training-data/workout/takenBack';

const GONE = 'gone';
const WAITS_MS = [100, 1000, 7000, 31_000];

type Workout = LocalWorkout | WorkoutDetail;

interface SharedStep {
  phone: number;
  does: keyof typeof DEEDS;
  which: number;
  how: number;
}

interface SharedStory {
  steps: SharedStep[];
  fates: Fate[];
}

/** One person with two phones, who changes the same workouts on both. */
class Owner {
  readonly phones: PhoneWorld[];
  readonly ended = new Set<string>();
  /** By set: what was typed last. More than one when neither phone had seen the other’s. */
  private readonly typed = new Map<string, Set<string>>();
  /** Typed last into a plan: it is dropped, and the user told so, when the plan is carried out elsewhere. */
  private readonly planned = new Set<string>();
  private said = 0;

  constructor(fates: readonly Fate[]) {
    const phone = new PhoneWorld();
    this.phones = [phone, new PhoneWorld(undefined, phone)];
    for (const each of this.phones) each.fates = [...fates];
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
      this.typed.set(id, values.add(now));
      if (after.status === 'planned') this.planned.add(id);
      else this.planned.delete(id);
    }
    if (after.status === 'done') this.ended.add(after.id);
  }

  edit(phone: PhoneWorld, run: (store: WorkoutStore) => void) {
    const { active } = storeOf(phone);
    run(storeOf(phone));
    const after = storeOf(phone).active;
    if (active && after) this.saw(active, after);
  }

  check() {
    const [phone] = this.phones;
    const workouts = [...(phone?.server.workouts.values() ?? [])];
    const parts = new Map(workouts.flatMap(workout => [...partsOf(workout)]));
    const entries = new Set(workouts.flatMap(workout => [...contentOf(workout).entries.keys()]));
    const begun = workouts.filter(({ status }) => status !== 'planned');
    const carriedOut = new Set(begun.flatMap(workout => [...partsOf(workout).keys()]));

    /** A set that isn't done goes with its exercise when that is removed. */
    const isLeftOpen = (set: string) => {
      const [entry, completed] = JSON.parse(set) as [string, string | null];
      return !completed && !entries.has(entry);
    };
    const mayBe = (value: string, typed: ReadonlySet<string>) => {
      if (value === GONE) return [...typed].every(isLeftOpen);
      return typed.size > 1 || typed.has(GONE);
    };
    for (const [id, typed] of this.typed) {
      if (this.planned.has(id) && carriedOut.has(id)) continue;
      const value = parts.get(id) ?? GONE;
      if (!typed.has(value) && !mayBe(value, typed)) {
        throw new Error(`${id} is ${value}, not ${[...typed].join(' or ')}`);
      }
    }
    const open = workouts.find(({ id, status }) => this.ended.has(id) && status !== 'done');
    if (open) throw new Error(`The workout ${open.id} is ${open.status}, not done`);
  }
}

/** What its screens see. */
const storeOf = ({ service }: PhoneWorld) => service.store.get();

/** The sets of a workout and its day, by id. */
const partsOf = (workout: Workout) =>
  new Map([...contentOf(workout).sets, [`day of ${workout.id}`, workout.scheduled_on ?? '']]);

type Deed = (owner: Owner, phone: PhoneWorld, which: number, how: number) => unknown;

/** The next one of the list with this status. */
function row(phone: PhoneWorld, status: string, which: number) {
  const { history, active } = storeOf(phone);
  const rows = history.filter(one => one.status === status && one.id !== active?.id);
  return pick(rows, which);
}

async function edited(owner: Owner, phone: PhoneWorld, status: string, which: number) {
  const found = row(phone, status, which);
  const detail =
    found &&
    (await storeOf(phone)
      .fetchWorkout(found.id)
      .catch(() => null));
  if (!detail || detail.status !== status) return null;
  const opened = status === 'done' ? asLocal(detail) : fromServer(detail);
  const [first, ...others] = opened.exercises;
  if (!first) return null;
  const [set, ...sets] = first.sets;
  if (!set) return null;
  const next = { ...set, actual_weight_kg: owner.say() };
  return {
    opened,
    next: { ...opened, exercises: [{ ...first, sets: [next, ...sets] }, ...others] },
  };
}

const DEEDS = {
  wait: (_, { clock }, which) => clock.pass(pick(WAITS_MS, which) ?? 0),
  start(owner, phone) {
    if (storeOf(phone).active) return;
    storeOf(phone).startWorkout();
    storeOf(phone).addExercises(['squat', 'press']);
    const { active } = storeOf(phone);
    if (active) owner.saw(null, active);
  },
  goOn: (_, phone, which) => {
    const running = row(phone, 'in_progress', which);
    return (
      running &&
      storeOf(phone)
        .takeLead(running.id)
        .catch(() => undefined)
    );
  },
  type: (owner, phone, which, how) =>
    owner.edit(phone, store => {
      const entry = pick(store.active?.exercises ?? [], which);
      const set = entry && pick(entry.sets, how);
      if (set) store.updateSet(entry.id, set.id, { actual_weight_kg: owner.say(), actual_reps: 5 });
    }),
  tick: (owner, phone, which, how) =>
    owner.edit(phone, store => {
      const entry = pick(store.active?.exercises ?? [], which);
      const set = entry && pick(entry.sets, how);
      // One that is taken back may return: rather that than one too few.
      if (set && !set.completed_at) store.toggleSet(entry.id, set.id);
    }),
  addSet: (owner, phone, which) =>
    owner.edit(phone, store => store.addSet(pick(store.active?.exercises ?? [], which)?.id ?? '')),
  removeSet: (owner, phone, which, how) =>
    owner.edit(phone, store => {
      const entry = pick(store.active?.exercises ?? [], which);
      const set = entry && pick(entry.sets, how);
      if (set) store.removeSet(entry.id, set.id);
    }),
  finish(owner, phone) {
    const { active } = storeOf(phone);
    storeOf(phone).finish();
    const { lastFinished } = storeOf(phone);
    if (active && lastFinished) owner.saw(active, lastFinished);
  },
  plan(owner, phone, which) {
    const plan: LocalWorkout = {
      ...newWorkout('own', new Date(phone.clock.time)),
      status: 'planned',
      started_at: null,
      scheduled_on: `2024-05-${16 + which}`,
      exercises: EXERCISES.slice(0, 2).map(({ id }, at) => newExercise(id, at)),
    };
    storeOf(phone).savePlan(plan);
    owner.saw(null, plan);
  },
  async startPlan(owner, phone, which) {
    const plan = row(phone, 'planned', which);
    if (!plan || storeOf(phone).active) return;
    await storeOf(phone)
      .startPlanned(plan.id)
      .catch(() => undefined);
    const { active } = phone.state;
    if (active?.plan) owner.saw(active.plan, active);
  },
  async editPlan(owner, phone, which, how) {
    const edit = await edited(owner, phone, 'planned', which);
    if (!edit) return;
    const { opened } = edit;
    const next =
      how % 2 ? edit.next : { ...opened, scheduled_on: dayKey(new Date(2024, 5, owner.say())) };
    const plan = withTakenBack(opened, next);
    storeOf(phone).savePlan(plan);
    owner.saw(opened, plan);
  },
  async editFinished(owner, phone, which) {
    const edit = await edited(owner, phone, 'done', which);
    if (!edit) return;
    storeOf(phone).saveFinished(edit.next);
    owner.saw(edit.opened, edit.next);
  },
  look: (_, phone) => void storeOf(phone).refreshHistory(),
  offline: (_, phone) => phone.setOnline(false),
  online: (_, phone) => phone.setOnline(true),
  async restart(_, phone) {
    do await phone.clock.pass(1000);
    while (phone.state.syncState === 'syncing');
    phone.boot();
  },
} satisfies Record<string, Deed>;

const LETS_TIME_PASS: readonly string[] = ['wait', 'restart'];

/** The package comes from the test: the app never loads it. */
export function anySharedStory(fc: typeof import('fast-check'), maxLength = 25) {
  const all = Object.keys(DEEDS) as (keyof typeof DEEDS)[];
  // No answer gets lost: whose value is the newer one nobody could tell then, and the one sent again wins.
  const fates: Fate[] = ['fine', 'slow', 'lost', 'server error', 'busy'];
  return fc.subarray(all, { minLength: 3 }).chain(kinds =>
    fc.record<SharedStory>({
      steps: fc.array(
        fc.record<SharedStep>({
          phone: fc.nat(1),
          does: fc.constantFrom('wait', ...kinds),
          which: fc.nat(7),
          how: fc.nat(7),
        }),
        { maxLength, size: 'max' },
      ),
      fates: fc.array(fc.constantFrom(...fates), { maxLength: 8, size: 'max' }),
    }),
  );
}

/** Throws when one phone has replaced what the other had typed and it had not seen. */
export async function share({ steps, fates }: SharedStory): Promise<void> {
  countIds();
  const owner = new Owner(fates);
  const { phones } = owner;
  const [{ clock }] = phones as [PhoneWorld];
  await clock.pass(100);
  for (const { phone: which, does, which: one, how } of steps) {
    const phone = pick(phones, which) as PhoneWorld;
    const done = DEEDS[does](owner, phone, one, how);
    if (LETS_TIME_PASS.includes(does)) await done;
    let isDone = false;
    void Promise.resolve(done).finally(() => (isDone = true));
    do await clock.pass(100);
    while (!isDone);
  }
  for (const phone of phones) {
    phone.fates = [];
    phone.setOnline(true);
  }
  for (let round = 0; round < 4; round += 1) {
    await clock.pass(30_000);
    for (const phone of phones) storeOf(phone).retrySync();
  }
  await clock.pass(30_000);
  owner.check();
}
