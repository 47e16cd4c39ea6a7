import { StyleSheet, type TextProps } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** A caption in capitals. */
export function Overline({ style, ...rest }: TextProps) {
  const { colors } = useTheme();
  return (
    <Text numberOfLines={1} {...rest} style={[styles.overline, { color: colors.muted }, style]} />
  );
}

const styles = StyleSheet.create({
  overline: {
    fontFamily: fonts.bold,
    fontSize: 12,
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
});
