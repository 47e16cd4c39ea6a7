import { StyleSheet, View } from 'react-native';

import Svg, { Rect } from '@/platform/svg';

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
        {/* The line runs along the edge and its outer half is cut off, so that nothing has to be
            measured first. */}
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

const styles = StyleSheet.create({
  // Browsers report whole points, so the box may end a little before its lower line.
  outline: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
});
