import type { RunningActionInputs } from '@/active-workout/running/actions/runningTypes';
import { muscleFilterOf } from '@/active-workout/running/actions/swapOptions';
import { requestExercisePick } from '@/exercises/pickChannelStore';
import { cardIdOf } from '@/training-data/workout/supersets';

/** Another exercise takes over the sets that are still open. */
export function createReplacingActions({
  workout,
  flow,
  screen: place,
  scroll,
  toast,
  open,
}: RunningActionInputs) {
  function replace(entryId: string, exerciseId: string) {
    const { active, catalogById, replaceExercise } = workout();
    const old = active?.exercises.find(({ id }) => id === entryId);
    if (!old) return;
    const { currentId, select } = flow();
    const undo = replaceExercise(entryId, exerciseId);
    if (!undo) return;

    const moved = old.sets.filter(set => !set.completed_at).map(set => set.id);
    place.set(now => ({
      ...now,
      chainNext: now.chainNext?.exerciseId === entryId ? null : now.chainNext,
      focusedSetId: now.focusedSetId && moved.includes(now.focusedSetId) ? null : now.focusedSetId,
    }));
    const wasCurrent = currentId === entryId;
    const nowCurrent = wasCurrent ? undo.newId : currentId;
    if (nowCurrent) select(nowCurrent);
    const { active: replaced } = workout();
    if (replaced) scroll.toCard(cardIdOf(replaced, undo.newId));

    const nameOf = (id: string) => catalogById.get(id)?.name;
    toast({
      message: `${nameOf(old.exercise_id) ?? 'Упражнение'} → ${nameOf(exerciseId) ?? 'упражнение'}`,
      actionLabel: 'Вернуть',
      onAction() {
        workout().undoReplace(undo);
        if (wasCurrent) flow().select(entryId);
      },
    });
  }

  async function searchReplacement(entryId: string) {
    const { active, catalogById } = workout();
    const entry = active?.exercises.find(({ id }) => id === entryId);
    const exercise = entry && catalogById.get(entry.exercise_id);
    const answer = requestExercisePick();
    const muscle = exercise && muscleFilterOf(exercise)?.id;
    const params = {
      mode: 'select',
      one: '1',
      from: 'workout',
      back: '/active-workout',
      ...(muscle && { muscle }),
    };
    open({ pathname: '/exercise-picker', params });
    const [picked] = await answer;
    if (picked) replace(entryId, picked);
  }

  return { replace, searchReplacement: (entryId: string) => void searchReplacement(entryId) };
}
