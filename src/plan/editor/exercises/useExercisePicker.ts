import { useRouter } from 'expo-router';

import { muscleFilterOf } from '@/active-workout/running/actions/swapOptions';
import { useWorkout } from '@/engine/useWorkout';
import { requestExercisePick } from '@/exercises/pickChannelStore';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';

/** Lets the user choose in the exercise picker; whoever comes back without a choice changes nothing. */
export function useExercisePicker({ actions }: PlanEditor) {
  const router = useRouter();
  const catalogById = useWorkout(store => store.catalogById);

  function pick(more: { one?: '1'; muscle?: string } = {}): Promise<string[]> {
    const answer = requestExercisePick();
    router.push({
      pathname: '/exercise-picker',
      params: { mode: 'select', from: 'plan', ...more },
    });
    return answer;
  }

  async function pickMore() {
    actions.fail('');
    actions.add(await pick());
  }

  async function pickInstead(entry: LocalWorkoutExercise) {
    const exercise = catalogById.get(entry.exercise_id);
    const muscle = exercise && muscleFilterOf(exercise)?.id;
    const [picked] = await pick({ one: '1', ...(muscle && { muscle }) });
    if (picked) actions.swap(entry.id, picked);
  }

  return { pickMore, pickInstead };
}
