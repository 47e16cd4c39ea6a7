import { memo } from 'react';
import { StyleSheet } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';
import Svg, { Defs, LinearGradient, Rect, Stop } from '@/platform/svg';

interface EdgeFadeProps {
  edge: 'top' | 'bottom';
  height: number;
  /** The part of it in which nothing can be seen. */
  solid?: number;
}

/** What is scrolled fades out before it comes to the edge. */
export const EdgeFade = memo(function EdgeFade({ edge, height, solid = 0 }: EdgeFadeProps) {
  const { colors } = useTheme();
  const id = useSvgId('edge');
  const top = edge === 'top';
  return (
    <Svg
      aria-hidden
      pointerEvents="none"
      width="100%"
      height={height}
      style={[styles.fade, { [edge]: 0 }]}
    >
      <Defs>
        <LinearGradient id={id} x1={0} x2={0} y1={top ? 0 : 1} y2={top ? 1 : 0}>
          <Stop offset={solid} stopColor={colors.background} stopOpacity={1} />
          <Stop offset={1} stopColor={colors.background} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Rect width="100%" height={height} fill={`url(#${id})`} />
    </Svg>
  );
});

const styles = StyleSheet.create({
  fade: { position: 'absolute', left: 0, right: 0 },
});
