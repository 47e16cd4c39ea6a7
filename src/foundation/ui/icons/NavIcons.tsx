import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

import { useTheme } from '@/foundation/theme/useTheme';

interface IconProps {
  color: string;
}

/** The size of a section's icon, whatever the bar asks for. */
const SIZE = 24;

function Outline({ color, children }: IconProps & { children: ReactNode }) {
  return (
    <Svg
      width={SIZE}
      height={SIZE}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {children}
    </Svg>
  );
}

export function DumbbellIcon({ color }: IconProps) {
  return (
    <Outline color={color}>
      <Path d="M6.5 6.5v11M17.5 6.5v11M3.5 9v6M20.5 9v6M6.5 12h11" />
    </Outline>
  );
}

export function ChartIcon({ color }: IconProps) {
  return (
    <Outline color={color}>
      <Path d="M4 19h16M6 15l4-4 3 3 5-6" />
    </Outline>
  );
}

export function CalendarIcon({ color }: IconProps) {
  return (
    <Outline color={color}>
      <Rect x={4} y={5} width={16} height={15} rx={3} />
      <Path d="M4 10h16M9 3v4M15 3v4" />
    </Outline>
  );
}

export function AthletesIcon({ color }: IconProps) {
  return (
    <Outline color={color}>
      <Circle cx={9} cy={8} r={3.5} />
      <Path d="M3 20c0-3.3 2.7-6 6-6s6 2.7 6 6M16 4.9a3.5 3.5 0 0 1 0 6.2M17.5 14.4c2.1.8 3.5 2.9 3.5 5.6" />
    </Outline>
  );
}

export function MoreIcon({ color, size = SIZE }: IconProps & { size?: number }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" fill={color}>
      <Circle cx={5} cy={12} r={2} />
      <Circle cx={12} cy={12} r={2} />
      <Circle cx={19} cy={12} r={2} />
    </Svg>
  );
}

/** The icon of the section "Ещё" while an update waits. */
export function DotIcon({ color }: IconProps) {
  const { colors } = useTheme();
  const dot = { backgroundColor: colors.primaryButton, borderColor: colors.background };
  return (
    <View accessible accessibilityRole="image" accessibilityLabel="Есть обновление">
      <MoreIcon color={color} />
      <View style={[styles.dot, dot]} />
    </View>
  );
}

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    top: -2,
    right: -4,
    width: 12,
    height: 12,
    borderRadius: 6,
    borderWidth: 2,
  },
});
