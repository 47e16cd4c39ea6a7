import { typo } from '@/foundation/language/russian';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import type { useWorkoutActions } from '@/plan/calendar/actions/useWorkoutActions';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { summaryTitle } from '@/training-data/workoutTitles';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

interface WorkoutActionsSheetProps {
  actions: ReturnType<typeof useWorkoutActions>;
  onCopy: (workout: WorkoutListItem) => void;
}

export function WorkoutActionsSheet({ actions, onCopy }: WorkoutActionsSheetProps) {
  const { workout, sheet, close, askDelete } = actions;
  function copy() {
    close();
    if (workout) onCopy(workout);
  }
  return (
    <Sheet {...sheet} title={workout ? typo(summaryTitle(workout)) : ''}>
      <PrimaryPill label="Скопировать тренировку" onPress={copy} />
      {askDelete && (
        <MenuRow icon="remove" label="Удалить из плана" onPress={() => close(askDelete)} />
      )}
    </Sheet>
  );
}
