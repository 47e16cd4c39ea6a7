import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Pressable } from '@/foundation/ui/Pressable';

interface ExpandFigureButtonProps {
  children: ReactNode;
  label: string;
  onPress: () => void;
  centered?: boolean;
  compact?: boolean;
}

/** A figure that opens something larger. */
export function ExpandFigureButton({
  children,
  label,
  onPress,
  centered = false,
  compact = false,
}: ExpandFigureButtonProps) {
  const { colors, lines } = useTheme();
  const inCorner = centered || compact;
  return (
    <Pressable
      accessibilityLabel={label}
      onPress={onPress}
      pressedLook="card"
      style={centered ? styles.centered : compact ? styles.compact : styles.plain}
    >
      <View aria-hidden>{children}</View>
      <View
        style={[
          styles.badge,
          inCorner ? styles.badgeInCorner : styles.badgeOutside,
          {
            backgroundColor: colors.panelSoft,
            borderColor: colors.border,
            borderWidth: lines.card,
          },
        ]}
      >
        <LineIcon color={colors.text} size={14} path="M14 4h6v6M20 4l-7 7M10 20H4v-6M4 20l7-7" />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  plain: { alignSelf: 'flex-start', paddingRight: 22 },
  compact: { alignSelf: 'flex-start', paddingRight: 5 },
  centered: { alignSelf: 'stretch', alignItems: 'center' },
  badge: { ...centred, position: 'absolute', width: 30, height: 30, borderRadius: 15 },
  badgeInCorner: { right: 0, bottom: 0 },
  badgeOutside: { right: -6, bottom: -4 },
});
