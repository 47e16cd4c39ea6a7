import { type ComponentRef, useCallback, useEffect, useRef } from 'react';
import { type LayoutRectangle, ScrollView, StyleSheet } from 'react-native';

import type { AthletesChip, AthletesFilter } from '@/coach/list/athletesFilter';
import { useReduceMotion } from '@/foundation/settings/useA11y';
import { spacing } from '@/foundation/theme/palettes';
import { Chip } from '@/foundation/ui/Chip';

interface FilterStripProps {
  chips: readonly AthletesChip[];
  selected: AthletesFilter;
  onSelect: (filter: AthletesFilter) => void;
}

/** The chosen filter stands in the middle, as far as the strip can be scrolled. */
export function FilterStrip({ chips, selected, onSelect }: FilterStripProps) {
  const strip = useRef<ComponentRef<typeof ScrollView>>(null);
  const stripWidth = useRef(0);
  const places = useRef<Partial<Record<AthletesFilter, LayoutRectangle>>>({});
  const reduceMotion = useReduceMotion();

  const centre = useCallback(
    (animated: boolean) => {
      const chip = places.current[selected];
      if (!chip || !stripWidth.current) return;
      const x = Math.max(0, chip.x + chip.width / 2 - stripWidth.current / 2);
      strip.current?.scrollTo({ x, animated });
    },
    [selected],
  );
  useEffect(() => centre(!reduceMotion), [centre, reduceMotion]);

  return (
    <ScrollView
      ref={strip}
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      onLayout={({ nativeEvent: { layout } }) => {
        stripWidth.current = layout.width;
        centre(false);
      }}
      style={styles.strip}
      contentContainerStyle={styles.chips}
    >
      {chips.map(chip => (
        <Chip
          key={chip.id}
          role="tab"
          label={chip.label}
          count={chip.count}
          spoken={chip.count === undefined ? chip.label : `${chip.label}, ${chip.count}`}
          on={chip.id === selected}
          minHeight={44}
          onPress={() => onSelect(chip.id)}
          onLayout={({ nativeEvent }) => {
            places.current[chip.id] = nativeEvent.layout;
            if (chip.id === selected) centre(false);
          }}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  chips: { paddingHorizontal: spacing.page, paddingVertical: 8, gap: 8 },
});
