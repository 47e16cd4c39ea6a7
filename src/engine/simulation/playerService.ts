import type { Expected } from '@/engine/simulation/ledger';
import { afterEdit } from '@/engine/simulation/ledger';
import type { StoredWorkout } from '@/engine/simulation/modelServer';
import { DIARIES, PhoneWorld } from '@/engine/simulation/phoneWorldService';
import type { LocalWorkout, ReplaceUndo, SetRemoval } from '@/engine/workoutTypes';
import type { WorkoutDetail } from '@/training-data/workoutRecords';

/** The user with the phone in the hand, and what he has seen on it. */
export class Player {
  readonly ledger = new Map<string, Expected>();
  /** Discarded back to their plan, which then goes up as it was, whatever others do. */
  readonly reverted = new Map<string, Expected>();
  /** From then on the list of workouts must be complete. */
  listedFrom = 0;
  removal: SetRemoval | null = null;
  undo: ReplaceUndo | null = null;
  readonly world = new PhoneWorld();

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

export function pick<T>(list: readonly T[], which: number): T | undefined {
  return list[which % list.length];
}
