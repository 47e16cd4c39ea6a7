import { StyleSheet, View } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { previousLine, setRowLabel } from '@/active-workout/large/largeTexts';
import { Stepper } from '@/active-workout/large/Stepper';
import { useWeightSteps } from '@/engine/useWeightSteps';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { readAsProps } from '@/platform/accessibility';
import type { SetRecord } from '@/records/workoutRecords';
import type { ExerciseView, SetView } from '@/records/workoutTypes';
import { isWarmup } from '@/training-data/workout/localWorkout';
import { menuButtonProps } from '@/workout-ui/set/rowPointer';
import { setCellKinds } from '@/workout-ui/set/setCellKinds';
import { columnsFor } from '@/workout-ui/set/setColumns';
import { useRowRef } from '@/workout-ui/set/useRowRef';

interface DueSetProps {
  view: ExerciseView;
  row: SetView;
  /** The set is the round of a superset. */
  inRound: boolean;
  editable: boolean;
  focusWeight?: boolean;
  onUpdateSet: (setId: string, patch: Partial<SetRecord>) => void;
  onSetMenu?: (setId: string) => void;
}

const MENU = [{ name: 'longpress', label: 'Действия с подходом' }];

/** The set to do next, with its values ready to be changed. */
export function DueSet(props: DueSetProps) {
  const { view, row, inRound, editable, focusWeight, onUpdateSet, onSetMenu } = props;
  const { colors, radius } = useTheme();
  const { stepOf } = useWeightSteps();
  const previous = previousLine(row, view);
  const { set } = row;
  const spoken = setRowLabel(view, row);
  const openMenu = onSetMenu && (() => onSetMenu(set.id));
  const title = isWarmup(set)
    ? 'Разминка'
    : inRound
      ? `Круг ${row.index + 1}`
      : `Подход ${row.workingNumber}`;
  return (
    <Pressable
      ref={useRowRef(set.id)}
      pressedLook="none"
      accessible={false}
      role="group"
      tabIndex={-1}
      accessibilityLabel={spoken}
      delayLongPress={450}
      onLongPress={openMenu}
      style={[styles.card, { borderColor: colors.now, borderRadius: radius.lg }]}
    >
      {/* Stands for the set: a screen reader finds its menu here. */}
      <View
        {...readAsProps(spoken)}
        accessibilityActions={openMenu && MENU}
        onAccessibilityAction={openMenu}
        {...menuButtonProps(openMenu)}
        style={styles.head}
      >
        <LargeText size={28} style={styles.grow}>
          {title}
        </LargeText>
        <LargeText size={22} color={colors.now}>
          сейчас
        </LargeText>
      </View>
      {previous && (
        <LargeText size={22} color={colors.muted}>{`Прошлый раз ${previous}`}</LargeText>
      )}
      {columnsFor(view).map(column => {
        const { field } = setCellKinds[column];
        return (
          <Stepper
            key={column}
            place={`${set.id} ${column}`}
            field={column}
            value={set[field] ?? null}
            editable={editable}
            weightStepKg={stepOf(view.local.exercise_id)}
            focusNow={focusWeight && column === 'weight'}
            onChange={next => onUpdateSet(set.id, { [field]: next })}
          />
        );
      })}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { padding: 14, borderWidth: 3, gap: 12 },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  grow: { flex: 1 },
});
