import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { centred, face } from '@/foundation/theme/face';
import { motionMs } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

interface SegmentOption<Id extends string = string> {
  id: Id;
  label: string;
}

interface SegmentedProps<Id extends string> {
  options: readonly SegmentOption<Id>[];
  value: Id;
  onChange: (id: Id) => void;
  role?: 'radio' | 'tab';
  /** The least of a segment. */
  height?: number;
  /** What the screen reader calls the choice. */
  label?: string;
}

export function Segmented<Id extends string>({
  options,
  value,
  onChange,
  role = 'radio',
  height = 38,
  label: name,
}: SegmentedProps<Id>) {
  const { colors, radius } = useTheme();
  const duration = motionMs(140, useReduceMotion());
  return (
    <View
      accessibilityRole={role === 'tab' ? 'tablist' : 'radiogroup'}
      accessibilityLabel={name}
      style={[styles.bar, { backgroundColor: colors.panel, borderRadius: radius.pill }]}
    >
      {options.map(({ id, label }) => {
        const selected = id === value;
        return (
          <Pressable
            key={id}
            accessibilityRole={role}
            aria-selected={selected}
            aria-checked={role === 'radio' ? selected : undefined}
            onPress={() => onChange(id)}
            pressedLook={selected ? 'none' : 'text'}
            style={styles.segment}
          >
            <Animated.View
              style={[
                styles.fill,
                { minHeight: height, borderRadius: radius.pill },
                { backgroundColor: selected ? colors.selectedFill : 'transparent' },
                { transitionProperty: 'backgroundColor', transitionDuration: duration },
              ]}
            >
              <Text
                numberOfLines={1}
                adjustsFontSizeToFit
                minimumFontScale={0.8}
                maxFontSizeMultiplier={1.4}
                style={[styles.label, { color: selected ? colors.text : colors.faint }]}
              >
                {label}
              </Text>
            </Animated.View>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', padding: 3 },
  // The margin around the segment belongs to its touch area.
  segment: { flex: 1, marginVertical: -3, paddingVertical: 3, borderRadius: 999 },
  fill: { ...centred, paddingHorizontal: 2 },
  label: face('heavy', 14),
});
