import type { EditedWorkout, LocalWorkout } from '@/records/workoutTypes';
import { mergedWorkout } from '@/training-data/workout/merging/mergedWorkout';
import { inPresentForm } from '@/training-data/workout/merging/olderCopy';
import { baseOf } from '@/training-data/workout/merging/workoutBase';

/** Call when an editor opens, and after each save in one that stays open. */
export function forEditor(workout: LocalWorkout): EditedWorkout {
  // A coach's comment that waits is no edit of this editor.
  const { coachNoteSeen: _seen, ...shown } = workout;
  return { ...shown, opened: baseOf(workout) };
}

/** What was edited since the workout was opened, made in a newer copy of it. */
export const editedIn = (newer: LocalWorkout, { opened, ...edited }: EditedWorkout): LocalWorkout =>
  mergedWorkout({ ...edited, base: opened ?? undefined }, newer);

/** What was left unsaved in an editor, in the workout as it opens now. */
export function restoredDraft(
  draft: LocalWorkout | EditedWorkout,
  now: EditedWorkout,
): EditedWorkout {
  const { base, ...older } = inPresentForm(draft);
  // Earlier versions of the app have kept only what the server had.
  const opened = 'opened' in draft ? draft.opened : (base ?? now.opened);
  return { ...editedIn(now, { ...older, opened }), opened: now.opened };
}
