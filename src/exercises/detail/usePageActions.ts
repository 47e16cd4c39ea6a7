import { useNavigation, useRouter } from 'expo-router';
import { useContext } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { massText } from '@/foundation/language/units';
import type { ToastHandle } from '@/foundation/toast/useToast';
import type { OneRmEntry } from '@/records/workoutRecords';
import type { useManualOneRm } from '@/workout-ui/one-rep-max/useManualOneRm';
import { useCheckWorkoutGone } from '@/workout-ui/useCheckWorkoutGone';

/** What the page of an exercise can do besides showing. */
export function usePageActions(
  exerciseId: string,
  manual: ReturnType<typeof useManualOneRm>,
  toast: ToastHandle,
) {
  const router = useRouter();
  const navigation = useNavigation();
  const store = useContext(WorkoutContext);
  const warnIfGone = useCheckWorkoutGone();

  function addToWorkout() {
    // A second tap while the workout opens must not add the exercise again.
    if (!store || !navigation.isFocused() || warnIfGone()) return;
    if (!store.get().active) store.get().startWorkout();
    // The user is asked about another workout first.
    if (!store.get().active) return;
    store.get().addExercises([exerciseId]);
    // Goes back to the workout's screen if it is open already, instead of opening it a second time.
    router.dismissTo('/active-workout');
  }

  async function deleteEntry(listed: OneRmEntry) {
    const entry = { ...listed, exercise_id: exerciseId };
    const removal = await manual.remove(entry);
    if (!removal.ok) {
      toast.show({ message: removal.error });
      return;
    }
    toast.show({
      message: `Запись ${massText(entry.one_rm_kg)} удалена`,
      actionLabel: 'Вернуть',
      onAction: () => restoreEntry(entry),
    });
  }

  async function restoreEntry(entry: OneRmEntry) {
    const outcome = await manual.restore(entry);
    if (!outcome.ok) throw new Error(outcome.error);
  }

  return { addToWorkout, deleteEntry };
}
