import { type AccessibilityActionEvent, StyleSheet, View } from 'react-native';

import { centred, face, inRow } from '@/foundation/theme/face';
import { withAlpha } from '@/foundation/theme/intensityLook';
import type { ThemeValue } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { hintProps, readAsProps } from '@/platform/accessibility';
import type { SetRecord } from '@/records/workoutRecords';
import type { SetView } from '@/records/workoutTypes';
import { isWarmup } from '@/training-data/workout/localWorkout';
import { menuButtonProps } from '@/workout-ui/set/rowPointer';
import { SetRing } from '@/workout-ui/set/SetRing';
import { rowNumber, rowSpoken, type SetRowBadge } from '@/workout-ui/set/setRowTexts';
import type { SetColumn, SetRowLayout } from '@/workout-ui/set/setTable';
import { type SetAction, setMenuA11yActions, setMenuItems } from '@/workout-ui/sheets/setMenu';

interface SetMarkProps {
  row: SetView;
  cols: readonly SetColumn[];
  layout: SetRowLayout;
  badge: SetRowBadge | null;
  editable: boolean;
  finished: boolean;
  canTick: boolean;
  onMenu: (() => void) | undefined;
  onEdit: (() => void) | undefined;
  onRemove: () => void;
  onToggle: () => void;
  onUpdate: (patch: Partial<SetRecord>) => void;
}

const REMOVE_ONLY = [{ name: 'remove', label: 'Удалить подход' }];

/** The number of a set. For a screen reader it stands for the whole row. */
export function SetNumber({
  row,
  cols,
  layout,
  badge,
  editable,
  finished,
  canTick,
  onMenu,
  onEdit,
  onRemove,
  onToggle,
  onUpdate,
}: SetMarkProps) {
  const theme = useTheme();
  const { done, set } = row;
  const state = { done, finished, canLog: canTick, setType: set.set_type };
  const actions = onMenu ? setMenuA11yActions(setMenuItems(state)) : editable ? REMOVE_ONLY : [];

  const hint = editable ? 'Смахните влево, чтобы удалить подход' : undefined;

  function act(event: AccessibilityActionEvent) {
    const action = event.nativeEvent.actionName as SetAction;
    if (action === 'remove') onRemove();
    else if (action === 'edit') onEdit?.();
    else if (action === 'warmup' || action === 'working') onUpdate({ set_type: action });
    else onToggle();
  }

  return (
    <View
      {...readAsProps(rowSpoken(row, badge, cols))}
      accessibilityHint={hint}
      {...hintProps(hint)}
      accessibilityActions={actions}
      onAccessibilityAction={act}
      {...menuButtonProps(onMenu)}
      style={[styles.column, { width: layout.set }]}
    >
      {badge ? (
        <Badge theme={theme} label={badge.label} row={row} size={layout.ring} />
      ) : (
        <SetRing
          index={rowNumber(row) - 1}
          warmup={isWarmup(set)}
          record={row.isRecord}
          done={done}
          active={row.active && !done}
          progress={done ? (finished ? 1 : (row.progress ?? 1)) : row.progress}
          size={layout.ring}
        />
      )}
    </View>
  );
}

interface BadgeProps {
  theme: ThemeValue;
  label: string;
  row: SetView;
  size: number;
}

function Badge({ theme: { colors, radius }, label, row, size }: BadgeProps) {
  const { done, active, set } = row;
  const edge = done ? colors.done : active ? colors.now : colors.border;
  const fill = done ? withAlpha(edge, 0.18) : active ? withAlpha(edge, 0.22) : undefined;
  return (
    <>
      <View
        style={[
          styles.badge,
          {
            height: size,
            minWidth: size,
            borderRadius: radius.sm,
            borderColor: edge,
            backgroundColor: fill,
          },
        ]}
      >
        <Text
          maxFontSizeMultiplier={1.3}
          style={[styles.badgeText, { color: done || active ? colors.text : colors.muted }]}
        >
          {label}
        </Text>
      </View>
      {isWarmup(set) && (
        <View style={styles.beside}>
          <Text maxFontSizeMultiplier={1.2} style={[styles.warmup, { color: colors.muted }]}>
            Р
          </Text>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  column: { ...inRow, justifyContent: 'center' },
  badge: { ...centred, borderWidth: 1.5 },
  badgeText: face('heavy', 13),
  // Takes no width, so that the badge stays in line with the others.
  beside: { width: 0 },
  warmup: { width: 14, marginLeft: 2, ...face('heavy', 11) },
});
