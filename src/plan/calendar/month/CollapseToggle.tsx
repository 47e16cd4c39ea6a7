import { memo } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Pressable } from '@/foundation/ui/Pressable';
import { CELL } from '@/plan/calendar/month/gridSize';

const OUTWARD = 'M15 4h5v5M20 4l-6 6M9 20H4v-5M4 20l6-6';
const INWARD = 'M10 14l-6 6M4 14h6v6M14 10l6-6M20 10h-6V4';
const REACH = { left: 10 };

interface CollapseToggleProps {
  collapsed: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Folds the month to one week and back. */
export const CollapseToggle = memo(function CollapseToggle({
  collapsed,
  onPress,
  style,
}: CollapseToggleProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityLabel={collapsed ? 'Развернуть месяц' : 'Свернуть до недели'}
      hitSlop={REACH}
      onPress={onPress}
      style={[styles.button, style]}
    >
      <LineIcon path={collapsed ? OUTWARD : INWARD} color={colors.muted} size={18} />
    </Pressable>
  );
});

const styles = StyleSheet.create({ button: { height: CELL, justifyContent: 'center' } });
