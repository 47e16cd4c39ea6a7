import { StyleSheet, View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import Svg, { Circle } from '@/platform/svg';

interface IconProps {
  color: string;
}

/** The size of a section's icon, whatever the bar asks for. */
const SIZE = 24;

const sectionIcon = (path: string) =>
  function SectionIcon({ color }: IconProps) {
    return <LineIcon path={path} color={color} size={SIZE} stroke={2} />;
  };

export const DumbbellIcon = sectionIcon('M6.5 6.5v11M17.5 6.5v11M3.5 9v6M20.5 9v6M6.5 12h11');
export const ChartIcon = sectionIcon('M4 19h16M6 15l4-4 3 3 5-6');
export const CalendarIcon = sectionIcon(
  'M7 5h10a3 3 0 0 1 3 3v9a3 3 0 0 1-3 3H7a3 3 0 0 1-3-3V8a3 3 0 0 1 3-3zM4 10h16M9 3v4M15 3v4',
);
export const AthletesIcon = sectionIcon(
  'M9 4.5a3.5 3.5 0 1 0 0 7a3.5 3.5 0 1 0 0-7M3 20c0-3.3 2.7-6 6-6s6 2.7 6 6M16 4.9a3.5 3.5 0 0 1 0 6.2M17.5 14.4c2.1.8 3.5 2.9 3.5 5.6',
);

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
