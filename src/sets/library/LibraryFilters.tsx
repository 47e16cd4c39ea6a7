import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTouchSize } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { radius, spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceChips } from '@/foundation/ui/ChoiceChips';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsOwnDiary } from '@/session/useDiaries';
import type { SetLibrary } from '@/sets/library/setLibrary';
import { FilterIcon } from '@/sets/SetIcons';
import { splitChips } from '@/training-data/library/builtinSets';

interface LibraryFiltersProps {
  /** What the user trains with; without it there is nothing to filter by. */
  fitLabel: string | null;
  fitOnly: boolean;
  onFitOnly: (on: boolean) => void;
  split: string;
  onSplit: (id: string) => void;
  library: Pick<SetLibrary, 'shown' | 'total'>;
}

/** What fits the user, and how the week is split. */
export const LibraryFilters = memo(function LibraryFilters({
  fitLabel,
  fitOnly,
  onFitOnly,
  split,
  onSplit,
  library,
}: LibraryFiltersProps) {
  const { ink } = useTheme();
  return (
    <View style={styles.filters}>
      {fitLabel && (
        <View style={styles.fit}>
          <FitPill label={fitLabel} on={fitOnly} onChange={onFitOnly} />
          {fitOnly && (
            <Text style={[styles.count, tabular, ink.muted]}>
              {`${library.shown} из ${library.total}`}
            </Text>
          )}
        </View>
      )}
      <ChoiceChips
        chips={splitChips}
        value={split}
        onChange={onSplit}
        label="Раскладка"
        inset={spacing.page}
      />
    </View>
  );
});

interface FitPillProps {
  label: string;
  on: boolean;
  onChange: (on: boolean) => void;
}

function FitPill({ label, on, onChange }: FitPillProps) {
  const { colors } = useTheme();
  const whose = useIsOwnDiary() ? 'ваше ' : '';
  const minHeight = useTouchSize(44);
  const ink = on ? colors.text : colors.muted;
  const look = on
    ? { backgroundColor: colors.panelSoft, borderColor: colors.text }
    : { borderColor: colors.border };
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={`Фильтр: ${label}`}
      accessibilityHint={
        on ? 'Показать все наборы' : `Показать наборы под ${whose}снаряжение и опыт`
      }
      aria-checked={on}
      pressedLook="card"
      onPress={() => onChange(!on)}
      style={[styles.pill, { minHeight }, look]}
    >
      <FilterIcon color={ink} />
      <Text numberOfLines={2} style={[styles.label, { color: ink }]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  filters: { gap: 8 },
  fit: { ...inRow, gap: 12 },
  pill: {
    ...inRow,
    flexShrink: 1,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderWidth: 1.5,
    borderRadius: radius.xl,
    gap: 8,
  },
  label: { flexShrink: 1, ...face('bold', 14) },
  count: { flexShrink: 0, ...face('regular', 14) },
});
