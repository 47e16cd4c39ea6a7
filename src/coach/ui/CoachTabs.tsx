import { StyleSheet, View } from 'react-native';

import { useLargeText, useTouchSize } from '@/foundation/settings/useA11y';
import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

interface CoachTabsProps<Id extends string> {
  options: readonly { id: Id; label: string }[];
  value: Id;
  onChange: (id: Id) => void;
}

/** Large words stand one under another. */
export function CoachTabs<Id extends string>({ options, value, onChange }: CoachTabsProps<Id>) {
  const { colors } = useTheme();
  const large = useLargeText();
  const minHeight = useTouchSize(large ? 48 : 44);
  return (
    <View
      accessibilityRole="tablist"
      style={[styles.tabs, large && styles.stacked, { backgroundColor: colors.panel }]}
    >
      {options.map(({ id, label }) => {
        const selected = id === value;
        return (
          <Pressable
            key={id}
            accessibilityRole="tab"
            aria-selected={selected}
            pressedLook={selected ? 'none' : 'text'}
            onPress={() => onChange(id)}
            style={[
              styles.tab,
              !large && styles.shared,
              { minHeight },
              selected && { backgroundColor: colors.text },
            ]}
          >
            <Text
              numberOfLines={large ? undefined : 1}
              adjustsFontSizeToFit={!large}
              minimumFontScale={0.8}
              style={[styles.label, { color: selected ? colors.background : colors.muted }]}
            >
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const RADIUS = 24;

const styles = StyleSheet.create({
  tabs: { borderRadius: RADIUS, flexDirection: 'row' },
  stacked: { flexDirection: 'column' },
  tab: { ...centred, paddingHorizontal: 12, borderRadius: RADIUS },
  // The longest word takes more than its share.
  shared: { flexGrow: 1, flexShrink: 1 },
  label: { ...face('heavy', 14), fontVariant: ['tabular-nums'] },
});
