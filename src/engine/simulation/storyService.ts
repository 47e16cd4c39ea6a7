import { newExercise, newWorkout } from '@/engine/localWorkout';
import { takeRandomBytesFrom } from '@/engine/newId';
import { asLocal } from '@/engine/pastWorkout';
import { fromServer } from '@/engine/serverWorkout';
import { afterEdit, type Expected, faultOf } from '@/engine/simulation/ledger';
import type { ModelServer, StoredWorkout } from '@/engine/simulation/modelServer';
import { DIARIES, EXERCISES, type Fate, PhoneWorld } from '@/engine/simulation/phoneWorldService';
import { settled } from '@/engine/simulation/virtualClock';
import type { LocalWorkout, ReplaceUndo, SetRemoval } from '@/engine/workoutTypes';
import type { SetRecord, WorkoutDetail } from '@/training-data/workoutRecords';

export interface Step {
  does: keyof typeof DEEDS;
  /** Which one, and how: numbers that each deed reads in its own way. */
  which: number;
  how: number;
}

export interface Story {
  opening: keyof typeof OPENINGS;
  steps: Step[];
  /** Of the requests that change something, in their order; all later ones are fine. */
  fates: Fate[];
}

const WAITS_MS = [50, 300, 800, 2000, 7000, 16_000, 31_000, 130_000];

class Player {
  readonly ledger = new Map<string, Expected>();
  /** Discarded back to their plan, which then goes up as it was, whatever others do. */
  readonly reverted = new Map<string, Expected>();
  /** From then on the list of workouts must be complete. */
  listedFrom = 0;
  removal: SetRemoval | null = null;
  undo: ReplaceUndo | null = null;
  readonly world: PhoneWorld;

  constructor(server?: ModelServer) {
    this.world = new PhoneWorld(server);
  }

  get store() {
    return this.world.service.store.get();
  }

  /** An edit of the active workout, as the user sees it happen. */
  edit(run: () => void) {
    const before = this.store.active;
    run();
    const after = this.store.active;
    if (before && after && before !== after) this.saw(before, after);
  }

  saw(before: LocalWorkout | WorkoutDetail | null, after: LocalWorkout | WorkoutDetail) {
    this.ledger.set(after.id, afterEdit(this.ledger.get(after.id), before, after));
    const left = after.status === 'in_progress' && this.reverted.get(after.id);
    if (left && left.added.size + left.ticked.size + left.open.size > 0) {
      this.know(after.id, { isMixed: true });
    }
  }

  know(id: string, change: Partial<Expected>) {
    const known = this.ledger.get(id);
    if (known) this.ledger.set(id, { ...known, ...change });
  }

  /** What was sent last, or from another diary, may be missing until the server's list has come. */
  readList() {
    const { online, clock } = this.world;
    this.listedFrom = online ? clock.time + 1000 : Infinity;
  }

  turnPage() {
    const { world } = this;
    this.readList();
    world.open(pick(DIARIES, DIARIES.indexOf(world.diary) + 1) ?? world.diary);
  }

  /** Somebody else works in an exercise that the user has removed: it may come back. */
  reopen({ id }: StoredWorkout, entry: StoredWorkout['exercises'][number] | undefined) {
    const known = this.ledger.get(id);
    if (!known || !entry) return;
    const all = [entry.id, ...entry.sets.map(set => set.id)];
    const removed = all.filter(
      one => !known.content.entries.has(one) && !known.content.sets.has(one),
    );
    this.know(id, { open: new Set([...known.open, ...removed]) });
  }

  entry(which: number) {
    return pick(this.store.active?.exercises ?? [], which);
  }

  async opened(status: string, which: number): Promise<WorkoutDetail | null> {
    const { history, active } = this.store;
    if (this.world.clock.time < this.listedFrom) return null; // It may show an older copy.
    const row = pick(
      history.filter(item => item.status === status && item.id !== active?.id),
      which,
    );
    return row ? this.store.fetchWorkout(row.id).catch(() => null) : null;
  }

  /** A workout on the server that somebody else may change now. */
  theirs(which: number) {
    const workouts = [...this.world.server.workouts.values()];
    return pick(
      workouts.filter(
        ({ id }) => !this.reverted.has(id) && this.ledger.get(id)?.status !== 'deleted',
      ),
      which,
    );
  }
}

function pick<T>(list: readonly T[], which: number): T | undefined {
  return list[which % list.length];
}

function without<T>(list: readonly T[], which: number): T[] {
  return list.filter((_, index) => index !== which % list.length);
}

const kg = (how: number) => ({ actual_weight_kg: how * 10, actual_reps: how + 1 });
const exerciseId = (which: number) => pick(EXERCISES, which)?.id ?? '';

/** A finished workout or a plan as its editor hands it back. */
function rewritten(workout: LocalWorkout, which: number, how: number): LocalWorkout {
  const { exercises } = workout;
  const at = which % Math.max(exercises.length, 1);
  if (how === 0) return { ...workout, exercises: without(exercises, which) };
  if (how === 1) {
    return { ...workout, exercises: [...exercises, newExercise(exerciseId(which), 0)] };
  }
  const change = (sets: SetRecord[]) =>
    how === 2 ? without(sets, which) : sets.map(set => ({ ...set, ...kg(how) }));
  return {
    ...workout,
    exercises: exercises.map((entry, index) =>
      index === at ? { ...entry, sets: change(entry.sets) } : entry,
    ),
  };
}

type Deed = (player: Player, which: number, how: number) => void | Promise<void>;

const DEEDS = {
  wait: ({ world }, which) => world.pass(WAITS_MS[which] ?? 0),
  start(player) {
    if (player.store.active) return;
    player.store.startWorkout();
    const { active } = player.store;
    if (active) player.saw(null, active);
  },
  async startPlan(player, which) {
    const row = pick(
      player.store.history.filter(item => item.status === 'planned'),
      which,
    );
    const { active, startPlanned } = player.store;
    if (active || !row) return;
    await startPlanned(row.id).catch(() => undefined);
    const started = player.store.active;
    if (started) player.saw(started.plan ?? null, started);
  },
  addExercise: (player, which) => player.edit(() => player.store.addExercises([exerciseId(which)])),
  type: (player, which, how) =>
    player.edit(() => {
      const entry = player.entry(which);
      const set = entry && pick(entry.sets, how);
      if (entry && set) player.store.updateSet(entry.id, set.id, kg(how));
    }),
  tick: (player, which, how) =>
    player.edit(() => {
      const entry = player.entry(which);
      const set = entry && pick(entry.sets, how);
      if (entry && set) player.store.toggleSet(entry.id, set.id);
    }),
  logNext: player => player.edit(() => player.store.logNextSet()),
  addSet: (player, which) => player.edit(() => player.store.addSet(player.entry(which)?.id ?? '')),
  removeSet: (player, which, how) =>
    player.edit(() => {
      const entry = player.entry(which);
      const set = entry && pick(entry.sets, how);
      if (entry && set) player.removal = player.store.removeSet(entry.id, set.id);
    }),
  undoRemoval: (player, which) =>
    player.edit(() => {
      const { removal } = player;
      player.removal = null;
      if (removal && which % 2) player.store.restoreSet(removal);
      else if (removal) player.store.releaseRemoval(removal);
    }),
  removeExercise: (player, which) =>
    player.edit(() => player.store.removeExercise(player.entry(which)?.id ?? '')),
  replace: (player, which, how) =>
    player.edit(() => {
      const id = player.entry(which)?.id ?? '';
      player.undo = player.store.replaceExercise(id, exerciseId(how));
    }),
  undoReplace: player =>
    player.edit(() => {
      if (player.undo) player.store.undoReplace(player.undo);
      player.undo = null;
    }),
  join: (player, which, how) =>
    player.edit(() => {
      const [a, b] = [player.entry(which), player.entry(how)];
      if (a && b) player.store.joinSuperset(a.id, b.id);
    }),
  move: (player, which, how) =>
    player.edit(() => player.store.moveExercise(player.entry(which)?.id ?? '', how % 2 ? 1 : -1)),
  finish(player) {
    const { active } = player.store;
    player.store.finish();
    const { lastFinished } = player.store;
    if (active && lastFinished) player.saw(active, lastFinished);
  },
  discard(player) {
    const { active } = player.store;
    if (!active) return;
    player.store.discard();
    if (!active.plan) {
      player.know(active.id, { status: 'deleted' });
      return;
    }
    const known = player.ledger.get(active.id);
    player.saw(active, active.plan);
    if (!known) return;
    player.reverted.set(active.id, known);
    player.know(active.id, { added: new Set(), ticked: new Map(), open: known.open });
  },

  plan(player, which, how) {
    const { diary, clock } = player.world;
    const plan: LocalWorkout = {
      ...newWorkout(diary.id, new Date(clock.time)),
      status: 'planned',
      started_at: null,
      scheduled_on: `2024-05-${16 + which}`,
      exercises: [newExercise(exerciseId(which), 0), newExercise(exerciseId(how), 1)],
    };
    player.store.savePlan(plan);
    player.saw(null, plan);
  },
  async editPlan(player, which, how) {
    const detail = await player.opened('planned', which);
    if (!detail) return;
    const opened = fromServer(detail);
    // The plan's editor keeps no more than this of what it has opened.
    const { observedFacts: _facts, takenBack: _back, ...plan } = rewritten(opened, which, how);
    player.store.savePlan({ ...plan, revision: 1, syncedRevision: 0 });
    player.saw(opened, plan);
    if (player.world.diary.relationship !== 'coach') return;
    // A coach's plan brings its own comment, also an empty one.
    const notes = player.ledger.get(plan.id)?.notes ?? [];
    player.know(plan.id, { notes: [...notes, plan.coach_note] });
  },
  async editFinished(player, which, how) {
    const detail = await player.opened('done', which);
    if (!detail) return;
    await player.store.showFinished(detail.id).catch(() => undefined);
    const { lastFinished } = player.store;
    if (lastFinished?.id !== detail.id) return;
    const opened = asLocal(lastFinished);
    const edited = rewritten(opened, which, how);
    player.store.saveFinished(edited);
    player.saw(opened, edited);
  },
  async editTimes(player, which, how) {
    const detail = await player.opened('done', which);
    if (!detail) return;
    await player.store.showFinished(detail.id).catch(() => undefined);
    const before = player.store.lastFinished;
    if (before?.id !== detail.id) return;
    const start = Date.parse(before.started_at ?? '') + (how - 4) * 600_000;
    const end = new Date(start + 3_600_000).toISOString();
    player.store.editFinishedTimes(detail.id, new Date(start).toISOString(), end);
    const after = player.store.lastFinished;
    if (after) player.saw(before, after);
  },
  delete(player, which) {
    const { active, history } = player.store;
    const row = pick(
      history.filter(({ id }) => id !== active?.id),
      which,
    );
    if (!row) return;
    player.store.deletePlan(row.id);
    player.know(row.id, { status: 'deleted' });
  },
  async comment(player, which, how) {
    const { active, history } = player.store;
    const row = pick(history, which);
    if (!row || player.world.diary.relationship !== 'coach') return;
    const shown =
      row.id === active?.id ? active : await player.store.fetchWorkout(row.id).catch(() => null);
    if (!shown) return;
    player.store.saveCoachNote(shown, `coach ${how}`);
    player.know(row.id, { notes: [`coach ${how}`] });
  },

  switchDiary: player => player.turnPage(),
  /** The user is faster than the phone's memory. */
  switchAndGoOn(player, which, how) {
    player.turnPage();
    if (how % 2) {
      DEEDS.plan(player, which, how);
      return;
    }
    const known = [...player.ledger].filter(
      ([, { diary, status }]) => diary === player.world.diary.id && status !== 'in_progress',
    );
    const [id] = pick(known, which) ?? [];
    if (!id) return;
    player.store.deletePlan(id);
    player.know(id, { status: 'deleted' });
  },
  startPlanAndSwitch(player, which) {
    const row = pick(
      player.store.history.filter(item => item.status === 'planned'),
      which,
    );
    if (!row || player.store.active) return;
    const started = player.store.startPlanned(row.id).catch(() => undefined);
    const active = player.world.state.active;
    if (active) player.saw(active.plan ?? null, active);
    player.turnPage();
    return started;
  },
  pullToRefresh: player => void player.store.refreshHistory(),
  offline: ({ world }) => world.setOnline(false),
  online(player) {
    player.world.setOnline(true);
    if (player.listedFrom === Infinity) player.readList();
  },
  dieSoon: ({ world }, which) => world.killAfter(which),

  theyComment(player, which, how) {
    const workout = player.theirs(which);
    if (!workout) return;
    const coach_note = `other ${how}`;
    player.world.server.comment(workout.id, coach_note);
    const notes = player.ledger.get(workout.id)?.notes ?? [];
    const isOurs = player.world.state.coachQueue.some(({ id }) => id === workout.id);
    const ours = notes.filter(note => isOurs || note?.startsWith('coach'));
    player.know(workout.id, { notes: [...ours, coach_note] });
  },
  theyAdd(player, which, how) {
    const workout = player.theirs(which);
    if (!workout) return;
    const added = newExercise(exerciseId(how), workout.exercises.length);
    const at = how % (workout.exercises.length + 1);
    const exercises = workout.exercises.map((entry, index) =>
      index === at ? { ...entry, sets: [...entry.sets, ...added.sets] } : entry,
    );
    const isSet = at < workout.exercises.length;
    player.world.server.edit(workout.id, isSet ? exercises : [...exercises, added]);
    const ids = [...(isSet ? [] : [added.id]), ...added.sets.map(set => set.id)];
    const known = player.ledger.get(workout.id)?.added ?? [];
    player.know(workout.id, { added: new Set([...known, ...ids]) });
    if (isSet) player.reopen(workout, pick(workout.exercises, at));
  },
  theyDelete(player, which) {
    const workout = player.theirs(which);
    if (!workout) return;
    player.world.server.delete(workout.id);
    player.know(workout.id, { mayBeGone: true });
  },
  theyTick(player, which, how) {
    const workout = player.theirs(which);
    const entry = workout && pick(workout.exercises, how);
    const set = entry?.sets.find(({ completed_at }) => !completed_at);
    if (!workout || !set || workout.status === 'planned') return;
    const completed_at = new Date(player.world.clock.time).toISOString();
    const tick = (one: SetRecord) => (one.id === set.id ? { ...one, completed_at } : one);
    player.world.server.edit(
      workout.id,
      workout.exercises.map(one => ({ ...one, sets: one.sets.map(tick) })),
    );
    const known = player.ledger.get(workout.id)?.ticked ?? [];
    player.know(workout.id, { ticked: new Map([...known, [set.id, completed_at]]) });
    player.reopen(workout, entry);
  },
} satisfies Record<string, Deed>;

const step = (does: Step['does'], which = 0, how = 0): Step => ({ does, which, how });
const TRAINING = [
  step('addExercise', 0),
  step('addExercise', 1),
  step('type', 0, 5),
  step('type', 1, 4),
  step('tick', 0),
];
/** What has happened before: most of the user's deeds need a workout. */
const OPENINGS = {
  nothing: [],
  training: [step('start'), ...TRAINING],
  trained: [step('start'), ...TRAINING, step('finish'), step('wait', 2)],
  planned: [step('plan', 1, 2), step('wait', 2), step('startPlan'), step('wait', 2)],
  coaching: [step('switchDiary'), step('start'), ...TRAINING, step('finish'), step('wait', 2)],
} satisfies Record<string, Step[]>;

/** Any story. The package comes from the test: the app never loads it. */
export const anyStory = (fc: typeof import('fast-check')) =>
  fc.record<Story>({
    opening: fc.constantFrom(...(Object.keys(OPENINGS) as Story['opening'][])),
    steps: fc.array(
      fc.record<Step>({
        does: fc.constantFrom(...(Object.keys(DEEDS) as Step['does'][])),
        which: fc.nat(7),
        how: fc.nat(7),
      }),
      { maxLength: 30, size: 'max' },
    ),
    fates: fc.array(fc.constantFrom('fine', 'slow', 'lost', 'reply lost', 'server error'), {
      maxLength: 12,
      size: 'max',
    }),
  });

/** What the phone holds of a workout; undefined when it leaves it to the server. */
function heldCopy({ world }: Player, id: string): LocalWorkout | null | undefined {
  const { active, outbox, pendingDeletes } = world.state;
  if (active?.id === id) return active;
  const waiting = outbox.find(entry => entry.id === id && entry.coachAction !== 'note');
  return waiting ?? (pendingDeletes.includes(id) ? null : undefined);
}

function check(player: Player) {
  const { ready, outbox, failedUploads, uploadError, history, active } = player.world.state;
  if (!ready) return;
  for (const [id, known] of player.ledger) {
    const copy = known.diary === player.world.diary.id ? heldCopy(player, id) : undefined;
    const fault = copy === undefined ? null : faultOf(known, copy, false);
    if (fault) throw new Error(`On the phone ${id} ${fault}`);
    if (known.diary !== player.world.diary.id || known.mayBeGone) continue;
    if (player.world.clock.time < player.listedFrom) continue;
    const isListed = history.some(row => row.id === id);
    const isShown = isListed || active?.id === id;
    if (isShown !== (known.status !== 'deleted')) {
      throw new Error(`On the phone ${id} ${isShown ? 'is still listed' : 'has vanished'}`);
    }
  }
  if (failedUploads > 0 && !uploadError) throw new Error('Parked without a message');
  if (outbox.some(({ syncFailure }) => syncFailure?.parked && !syncFailure.message)) {
    throw new Error('Parked without a message');
  }
}

/** The app ended while the user did something: either all of it is there, or nothing. */
async function restart(player: Player, before: ReadonlyMap<string, Expected>) {
  player.world.boot();
  player.readList();
  await player.world.pass(0);
  for (const [id, now] of player.ledger) {
    const then = before.get(id);
    if (then === now) continue;
    if (now.diary !== player.world.diary.id) player.turnPage();
    await player.world.pass(0);
    const copy = heldCopy(player, id);
    const stored = copy === undefined ? (player.world.server.workouts.get(id) ?? null) : copy;
    if (!faultOf(now, stored, false)) {
      player.know(id, { notes: [...now.notes, ...(then?.notes ?? [])] });
    } else if (then) player.ledger.set(id, then);
    else player.ledger.delete(id);
  }
}

/** Online again: everything must reach the server, whatever has happened. */
async function sendAll({ world }: Player) {
  world.fates = [];
  world.killAfter(Infinity);
  world.setOnline(true);
  for (const diary of DIARIES) {
    world.open(diary);
    await world.pass(0);
    for (let round = 0; round < 3; round += 1) {
      world.service.store.get().retrySync();
      await world.pass(20_000);
    }
    // A comment on a workout that somebody has deleted: the coach reads why and lets it go.
    for (const entry of world.state.coachQueue) {
      if (entry.coachAction !== 'note' || world.server.workouts.has(entry.id)) continue;
      world.service.store.get().resolveCoachFailure(entry, false);
    }
    const { active, outbox, pendingDeletes } = world.state;
    const waiting = [...outbox.map(({ id }) => id), ...pendingDeletes];
    if (active && active.syncedRevision < active.revision) waiting.push(active.id);
    if (waiting.length > 0) throw new Error(`Still waiting: ${waiting.join(', ')}`);
  }
}

/** Plays a story and throws at the first thing that the user would miss. */
export async function play(
  { opening, steps, fates }: Story,
  server?: ModelServer,
): Promise<Player> {
  let random = 0;
  takeRandomBytesFrom(bytes => {
    random += 1;
    bytes[14] = random >> 8;
    bytes[15] = random & 255;
    return bytes;
  });
  const player = new Player(server);
  player.world.fates = [...fates];
  await player.world.pass(0);
  for (const { does, which, how } of [...OPENINGS[opening], ...steps]) {
    const before = new Map(player.ledger);
    const deed: Deed = DEEDS[does];
    const done = deed(player, which, how);
    // A dead app never comes to an end with it.
    await (does === 'wait' ? done : Promise.race([done, settled()]));
    await player.world.pass(20);
    if (player.world.isDead) await restart(player, before);
    check(player);
  }
  await sendAll(player);
  for (const [id, known] of player.ledger) {
    const fault = faultOf(known, player.world.server.workouts.get(id) ?? null, true);
    if (fault) throw new Error(`On the server ${id} ${fault}`);
  }
  for (const id of player.world.server.workouts.keys()) {
    if (!player.ledger.has(id)) throw new Error(`The server holds ${id}, which nobody made`);
  }
  return player;
}
