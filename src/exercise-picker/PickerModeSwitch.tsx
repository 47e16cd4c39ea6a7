import { StyleSheet, View } from 'react-native';

import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

export type PickerMode = 'one' | 'sets';

const TABS: readonly { id: PickerMode; label: string }[] = [
  { id: 'one', label: 'По одному' },
  { id: 'sets', label: 'Набором' },
];

interface PickerModeSwitchProps {
  value: PickerMode;
  onChange: (mode: PickerMode) => void;
}

export function PickerModeSwitch({ value, onChange }: PickerModeSwitchProps) {
  const { colors, radius } = useTheme();
  return (
    <View
      accessibilityRole="tablist"
      style={[styles.frame, { backgroundColor: colors.panel, borderRadius: radius.md }]}
    >
      {TABS.map(({ id, label }) => {
        const selected = id === value;
        return (
          <Pressable
            pressedLook="none"
            key={id}
            accessibilityRole="tab"
            aria-selected={selected}
            hitSlop={{ top: 4, bottom: 4 }}
            onPress={() => onChange(id)}
            style={[
              styles.tab,
              { borderRadius: radius.sm },
              selected && { backgroundColor: colors.panelSoft },
            ]}
          >
            <Text
              numberOfLines={2}
              maxFontSizeMultiplier={1.5}
              style={[styles.label, { color: selected ? colors.text : colors.muted }]}
            >
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flexDirection: 'row', padding: 4, gap: 4 },
  tab: { ...centred, flex: 1, minHeight: 36, paddingHorizontal: 8 },
  label: { ...face('bold', 14), textAlign: 'center' },
});
