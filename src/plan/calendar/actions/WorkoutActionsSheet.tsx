import { typo } from '@/foundation/language/russian';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { summaryTitle } from '@/training-data/workoutTitles';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

interface WorkoutActionsSheetProps {
  visible: boolean;
  workout: WorkoutListItem | null;
  onClose: () => void;
  onDismiss: () => void;
  onCopy: (workout: WorkoutListItem) => void;
  /** Null unless the workout is a plan that may be deleted. */
  onDelete: ((workout: WorkoutListItem) => void) | null;
}

export function WorkoutActionsSheet({
  workout,
  onCopy,
  onDelete,
  ...sheet
}: WorkoutActionsSheetProps) {
  return (
    <Sheet {...sheet} title={workout ? typo(summaryTitle(workout)) : ''}>
      <PrimaryPill label="Скопировать тренировку" onPress={() => workout && onCopy(workout)} />
      {workout && onDelete && (
        <MenuRow icon="remove" label="Удалить из плана" onPress={() => onDelete(workout)} />
      )}
    </Sheet>
  );
}
