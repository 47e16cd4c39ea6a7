import { useRouter } from 'expo-router';

import { muscleFilterOf } from '@/active-workout/running/actions/swapOptions';
import { useWorkout } from '@/engine/useWorkout';
import { requestExercisePick } from '@/exercises/pickChannelStore';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';

/** Lets the user choose in the exercise picker; whoever comes back without a choice changes nothing. */
export function useExercisePicker({ store, actions, address }: PlanEditor) {
  const router = useRouter();
  const catalogById = useWorkout(workouts => workouts.catalogById);

  function open(more: { one?: '1'; muscle?: string } = {}) {
    const { day } = store.get().plan;
    router.push({
      pathname: '/exercise-picker',
      params: { mode: 'select', from: 'plan', back: address, ...(day && { date: day }), ...more },
    });
  }

  async function pickMore() {
    actions.fail('');
    const answer = requestExercisePick(picked => actions.addTemplate(picked));
    open();
    actions.add(await answer);
  }

  async function pickInstead(entry: LocalWorkoutExercise) {
    const exercise = catalogById.get(entry.exercise_id);
    const muscle = exercise && muscleFilterOf(exercise)?.id;
    const answer = requestExercisePick();
    open({ one: '1', ...(muscle && { muscle }) });
    const [picked] = await answer;
    if (picked) actions.swap(entry.id, picked);
  }

  return { pickMore, pickInstead };
}
