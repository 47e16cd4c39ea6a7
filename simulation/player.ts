import type { Profile } from '@/records/accountRecords';
import type { WorkoutDetail } from '@/records/workoutRecords';
import type { EditedWorkout, LocalWorkout, ReplaceUndo, SetRemoval } from '@/records/workoutTypes';

import type { Content, ExpectedWorkout } from './expectedWorkout';
import { afterConflict, afterEdit } from './expectedWorkout';
import { accountOfDiary, DIARIES } from './people';
import { type Phone, PhoneWorld } from './phoneWorld';

/** The user with the phone in the hand, and what he has seen on it. */
export class Player {
  readonly ledger = new Map<string, ExpectedWorkout>();
  /** Workouts discarded back to their plan, which is sent as it was, whatever others do. */
  readonly reverted = new Map<string, ExpectedWorkout>();
  /** The server's copies that the phone has taken in since the app was started. */
  conflicts: WorkoutDetail[] = [];
  /** The time from which the list of workouts must be complete. */
  listedFrom = 0;
  removal: SetRemoval | null = null;
  undo: ReplaceUndo | null = null;
  /** What stands in an open editor, and what the user knew of it then. */
  private draft: { workout: EditedWorkout; content?: Content } | null = null;
  readonly world: PhoneWorld;

  constructor(installed?: (phone: Phone) => void) {
    this.world = new PhoneWorld(installed);
    this.world.onConflict = theirs => {
      this.conflicts.push(theirs);
      const known = this.ledger.get(theirs.id);
      if (known) this.ledger.set(theirs.id, afterConflict(known, theirs));
    };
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

  /** Call when somebody else has changed a workout. */
  changed(id: string) {
    if (this.ledger.get(id)?.status === 'deleted') this.know(id, { status: 'returned' });
  }

  know(id: string, change: Partial<ExpectedWorkout>) {
    const known = this.ledger.get(id);
    if (known) this.ledger.set(id, { ...known, ...change });
  }

  delete(id: string, diary?: string) {
    const row = this.world.state.rows.find(one => one.id === id);
    const { outbox, serverRows, diary: open } = this.world.state;
    const isElsewhere = diary !== undefined && diary !== open;
    // Only a plan is deleted from elsewhere.
    const isPlan = isElsewhere || (row !== undefined && row.status !== 'done');
    const isEnded = Boolean(this.ledger.get(id)?.isEnded && isPlan);
    const seen = isElsewhere ? null : [...outbox, ...serverRows].find(one => one.id === id);
    const isFinished = (row ?? this.ledger.get(id))?.status === 'done';
    if (isFinished && !isElsewhere) this.store.deleteFinished(id);
    else this.store.deletePlan(id, diary === undefined ? diary : { profile_id: diary });
    this.deleted(id, seen?.version, isEnded);
  }

  /** `seen`: the version that the phone names to the server. */
  deleted(id: string, seen: number | null | undefined, isEnded: boolean) {
    const mayReturn = seen != null;
    this.know(id, { status: 'deleted', isEnded, mayReturn });
    const { server } = this.world;
    // Others may have changed the workout before the delete, unseen by the user.
    if (mayReturn && server.find(id) && server.hasOthersSince(id, seen)) {
      this.know(id, { status: 'returned', mayBeGone: true });
    }
  }

  /** The athlete doesn't see what his coach has queued on this phone, before it has gone out. */
  isHidden(id: string): boolean {
    return this.world.account === 'pupil' && this.world.hasCoachEntry(id);
  }

  /** The workouts that the user may open, start or delete. */
  get rows() {
    const { rows, active } = this.world.state;
    return rows.filter(({ id }) => id !== active?.id && !this.isHidden(id));
  }

  /** Call when the list is read anew: until the server's has come, it may be incomplete. */
  readList() {
    const { online, clock } = this.world;
    this.listedFrom = online ? clock.time + 1000 : Infinity;
  }

  /** Forgets the open editor, because the app has ended or shows something else. */
  leaveEditor() {
    this.draft = null;
  }

  /** The list may still show older copies, and workouts that are gone. */
  get isListOld() {
    return this.world.clock.time < this.listedFrom;
  }

  open(diary: Profile) {
    this.leaveEditor();
    this.readList();
    this.world.open(diary);
  }

  /** Opens another diary of the same account. */
  turnAside() {
    const { diary, account } = this.world;
    this.open(DIARIES.find(one => one !== diary && accountOfDiary(one) === account) ?? diary);
  }

  turnPage() {
    const next = pickByNumber(DIARIES, DIARIES.indexOf(this.world.diary) + 1);
    if (next) this.open(next);
  }

  row(status: string, which: number) {
    return pickByNumber(
      this.rows.filter(row => row.status === status),
      which,
    );
  }

  entry(which: number) {
    return pickByNumber(this.store.active?.exercises ?? [], which);
  }

  async opened(status: string, which: number): Promise<WorkoutDetail | null> {
    const row = this.isListOld ? undefined : this.row(status, which);
    return row ? this.store.fetchWorkout(row.id).catch(() => null) : null;
  }

  /** A finished workout as its summary shows it. */
  async summary(which: number) {
    const detail = await this.opened('done', which);
    if (!detail) return null;
    await this.store.showFinished(detail.id).catch(() => undefined);
    const { lastFinished } = this.store;
    return lastFinished?.id === detail.id ? lastFinished : null;
  }

  /**
   * Opens a workout in the editor whose changes the user is about to save. If he takes his time,
   * this gives null, and his next such deed saves the workout as it was opened.
   */
  async inEditor(status: string, takesTime: boolean, open: () => Promise<EditedWorkout | null>) {
    const { draft } = this;
    this.draft = null;
    if (draft) {
      const { workout, content } = draft;
      const known = this.ledger.get(workout.id);
      const isSame = known?.content === content && known?.status === status;
      return isSame && workout.status === status ? workout : null;
    }
    const workout = await open();
    if (!workout || !takesTime) return workout;
    this.draft = { workout, content: this.ledger.get(workout.id)?.content };
    return null;
  }

  /** A workout on the server that somebody else may change now. */
  theirs(which: number) {
    const workouts = this.world.server.workouts;
    return pickByNumber(
      workouts.filter(({ id }) => {
        const known = this.ledger.get(id);
        return !this.reverted.has(id) && (known?.status !== 'deleted' || known.mayReturn);
      }),
      which,
    );
  }
}

export function pickByNumber<T>(list: readonly T[], which: number): T | undefined {
  return list[which % list.length];
}
