import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon, WHOLE_ICON } from '@/foundation/ui/icons/LineIcon';
import { Overline } from '@/foundation/ui/Overline';

interface DashedOutlineProps {
  color: string;
  radius: number;
  width?: number;
  dash?: number;
  gap?: number;
}

/** Fills its parent; the platform's own dashes differ between phones. */
export function DashedOutline({
  color,
  radius,
  width = 1.5,
  dash = 5,
  gap = 4,
}: DashedOutlineProps) {
  return (
    <View style={[styles.outline, { borderRadius: radius }]}>
      <Svg width="100%" height="100%">
        {/* Its outer half is cut off, so that nothing has to be measured first. */}
        <Rect
          width="100%"
          height="100%"
          rx={radius}
          fill="none"
          stroke={color}
          strokeWidth={2 * width}
          strokeDasharray={[dash, gap]}
        />
      </Svg>
    </View>
  );
}

export function InfoGlyph({ size = 20 }: { size?: number }) {
  const { colors } = useTheme();
  return (
    <Svg width={size} height={size} viewBox="0 0 20 20" aria-hidden style={WHOLE_ICON}>
      <Circle cx={10} cy={10} r={9.25} fill="none" stroke={colors.faint} strokeWidth={1.5} />
      <Path
        d="M10 6a.25.25 0 0 1 0 .5a.25.25 0 0 1 0-.5M10 10v4"
        fill="none"
        stroke={colors.muted}
        strokeWidth={2}
        strokeLinecap="round"
      />
    </Svg>
  );
}

export function PlusIcon({ color, size = 16 }: { color: string; size?: number }) {
  return <LineIcon path="M12 5v14M5 12h14" color={color} size={size} stroke={2.6} />;
}

export function Check({ color }: { color: string }) {
  return <LineIcon path="M5 12.5l4.5 4.5L19 7.5" color={color} size={12} stroke={3} />;
}

/** A caption that may take several lines; its text comes in capitals. */
export function Over({ children, style }: { children: ReactNode; style?: StyleProp<TextStyle> }) {
  return (
    <Overline numberOfLines={0} style={[styles.over, style]}>
      {children}
    </Overline>
  );
}

const styles = StyleSheet.create({
  // Browsers report whole points, so the box may end a little before its lower line.
  outline: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  over: { flexShrink: 1 },
});
