import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';

/** Names the exercise that stood here before. */
export function ReplacedTag({ name }: { name: string }) {
  const { colors, ink } = useTheme();
  const size = Math.round(13 * Math.min(useTextScale(), 2.5));
  return (
    <View style={styles.tag}>
      <View style={styles.icon}>
        <LineIcon
          path="M4 8h15M15 4l4 4-4 4M20 16H5M9 12l-4 4 4 4"
          color={colors.muted}
          size={size}
          stroke={2.2}
        />
      </View>
      <Text numberOfLines={2} style={[styles.text, ink.muted]}>
        вместо: {typo(name)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: { flexDirection: 'row', gap: 6, paddingTop: 2 },
  icon: { paddingTop: 2 },
  text: { flexShrink: 1, ...face('regular', 13) },
});
