import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { largeSetText, setRowLabel } from '@/active-workout/large/largeTexts';
import { NBSP } from '@/foundation/language/russian';
import { inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Pressable } from '@/foundation/ui/Pressable';
import { trainingCardActions } from '@/foundation/ui/trainingCardActions';
import type { ExerciseView, SetView } from '@/records/workoutTypes';
import { isWarmup } from '@/training-data/workout/localWorkout';
import { CheckButton } from '@/workout-ui/set/CheckButton';

interface DoneSetsProps {
  view: ExerciseView;
  editable: boolean;
  onToggleSet: (setId: string) => void;
  onSetMenu?: (setId: string) => void;
}

/** The sets already done, in a list that opens. */
export function DoneSets({ view, editable, onToggleSet, onSetMenu }: DoneSetsProps) {
  const { colors } = useTheme();
  const [open, setOpen] = useState(false);
  const done = view.rows.filter(row => row.done);
  if (!done.length) return null;
  return (
    <View>
      <Pressable
        accessibilityLabel={`Сделано ${view.doneCount} из ${view.setCount}`}
        aria-expanded={open}
        onPress={() => setOpen(!open)}
        style={styles.row}
      >
        <CheckIcon size={22} color={colors.done} />
        <LargeText size={24} style={styles.grow}>
          {`Сделано ${[view.doneCount, 'из', view.setCount].join(NBSP)}`}
        </LargeText>
        <Chevron size={20} color={colors.muted} up={open} down={!open} />
      </Pressable>
      {open &&
        done.map(row => (
          <DoneSet
            key={row.set.id}
            view={view}
            row={row}
            editable={editable}
            onToggle={() => onToggleSet(row.set.id)}
            onMenu={onSetMenu && (() => onSetMenu(row.set.id))}
          />
        ))}
    </View>
  );
}

interface DoneSetProps {
  view: ExerciseView;
  row: SetView;
  editable: boolean;
  onToggle: () => void;
  onMenu?: () => void;
}

function DoneSet({ view, row, editable, onToggle, onMenu }: DoneSetProps) {
  const warmup = isWarmup(row.set);
  return (
    <Pressable
      pressedLook="none"
      accessible
      role="group"
      accessibilityLabel={setRowLabel(view, row)}
      {...trainingCardActions(onMenu, 'Действия с подходом')}
      style={styles.row}
    >
      <LargeText size={24} style={styles.grow}>
        {`${warmup ? 'Р' : row.workingNumber}. ${largeSetText(view, row.set) || '—'}`}
      </LargeText>
      <CheckButton
        done
        size={56}
        hitSlop={6}
        disabled={!editable}
        accessibilityLabel={warmup ? 'Отменить разминку' : `Отменить подход ${row.workingNumber}`}
        onPress={onToggle}
        onLongPress={onMenu}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { ...inRow, minHeight: 56, gap: 10 },
  grow: { flex: 1 },
});
