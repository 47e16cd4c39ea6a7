import { type ComponentRef, useCallback, useEffect, useRef } from 'react';
import { type LayoutRectangle, ScrollView, StyleSheet } from 'react-native';

import type { AthletesChip, AthletesFilter } from '@/coach/list/athletesFilter';
import { useReduceMotion } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { radius, spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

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
        <FilterChip
          key={chip.id}
          chip={chip}
          on={chip.id === selected}
          onPress={() => onSelect(chip.id)}
          onPlace={place => {
            places.current[chip.id] = place;
            if (chip.id === selected) centre(false);
          }}
        />
      ))}
    </ScrollView>
  );
}

interface FilterChipProps {
  chip: AthletesChip;
  on: boolean;
  onPress: () => void;
  onPlace: (place: LayoutRectangle) => void;
}

function FilterChip({ chip: { label, count }, on, onPress, onPlace }: FilterChipProps) {
  const { colors, contrast, lines } = useTheme();
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityLabel={`${label}, ${count}`}
      aria-selected={on}
      pressedLook="card"
      onPress={onPress}
      onLayout={({ nativeEvent }) => onPlace(nativeEvent.layout)}
      style={[
        styles.chip,
        on
          ? { backgroundColor: colors.panelSoft, borderColor: colors.text }
          : { borderColor: colors.border },
        // All outlines are equally dark there.
        on && contrast === 'high' && { borderWidth: lines.focus, paddingHorizontal: 12.5 },
      ]}
    >
      <Text style={[styles.label, on && styles.on, { color: colors.text }]}>
        {label}
        <Text style={[styles.label, { color: colors.muted }]}>{` ${count}`}</Text>
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  chips: { paddingHorizontal: spacing.page, paddingVertical: 8, gap: 8 },
  chip: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: radius.pill,
  },
  label: { ...face('semibold', 14), fontVariant: ['tabular-nums'] },
  on: face('heavy', 14),
});
