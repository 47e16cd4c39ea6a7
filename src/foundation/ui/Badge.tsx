import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text, type TextProps } from '@/foundation/ui/Text';

interface BadgeProps extends Pick<TextProps, 'numberOfLines' | 'maxFontSizeMultiplier'> {
  children: string;
  fill?: string;
  /** The colour of the outline; a filled badge shows none. */
  edge?: string;
  dashed?: boolean;
  ink?: string;
  /** For a badge among larger words. */
  small?: boolean;
  icon?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** A word or two about what it stands beside; it can't be pressed. */
export function Badge({
  children,
  fill,
  edge,
  dashed,
  ink,
  small,
  icon,
  style,
  ...text
}: BadgeProps) {
  const { colors } = useTheme();
  return (
    <View
      style={[
        styles.badge,
        { backgroundColor: fill, borderColor: edge ?? fill ?? colors.border },
        // Uses the platform's own dashes, because a drawn outline for each badge would hold up a
        // long list.
        dashed && styles.dashed,
        style,
      ]}
    >
      {icon}
      <Text {...text} style={[styles.text, small && styles.small, { color: ink ?? colors.text }]}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    ...inRow,
    maxWidth: '100%',
    paddingHorizontal: 8,
    paddingVertical: 1,
    borderWidth: 1,
    borderRadius: radius.pill,
    gap: 4,
  },
  dashed: { borderStyle: 'dashed' },
  text: { flexShrink: 1, ...face('bold', 12), fontVariant: ['tabular-nums'] },
  small: face('heavy', 11),
});
