import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** A small outlined tag. */
export function Pill({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.pill, { borderColor: colors.border }]}>
      <Text numberOfLines={1} style={[styles.text, { color: colors.muted }]}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    maxWidth: '100%',
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
  text: face('heavy', 11),
});
