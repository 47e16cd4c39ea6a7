import { Option } from '@/foundation/ui/Option';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { SheetNote } from '@/progress/streak/SheetNote';
import { WEEK_GOAL_OPTIONS, weekGoalLabel } from '@/progress/streak/weekGoalLabel';

interface WeekGoalSheetProps {
  visible: boolean;
  /** The goal of this week; absent until it is known. */
  value: number | undefined;
  error: string;
  onPick: (goal: number) => void;
  onClose: () => void;
}

export function WeekGoalSheet({ visible, value, error, onPick, onClose }: WeekGoalSheetProps) {
  return (
    <Sheet visible={visible} title="Цель недели" onClose={onClose}>
      <SheetNote>Для текущей и следующих недель</SheetNote>
      {WEEK_GOAL_OPTIONS.map(goal => (
        <Option
          key={goal}
          title={weekGoalLabel(goal)}
          on={value !== undefined && goal === Math.min(5, value)}
          onPress={() => onPick(goal)}
        />
      ))}
      {error ? <SheetNote danger>{error}</SheetNote> : null}
    </Sheet>
  );
}
