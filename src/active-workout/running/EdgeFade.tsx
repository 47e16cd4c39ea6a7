import { memo } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';

/** As high as the space over the first card, so that this card isn't faded. */
const HEIGHT = 8;

/** What is scrolled fades out before it comes to the panel or the bar. */
export const EdgeFade = memo(function EdgeFade({ edge }: { edge: 'top' | 'bottom' }) {
  const { colors } = useTheme();
  const id = useSvgId('edge');
  const top = edge === 'top';
  return (
    <Svg
      aria-hidden
      pointerEvents="none"
      width="100%"
      height={HEIGHT}
      style={[styles.fade, top ? styles.top : styles.bottom]}
    >
      <Defs>
        <LinearGradient id={id} x1={0} x2={0} y1={top ? 0 : 1} y2={top ? 1 : 0}>
          <Stop offset={0} stopColor={colors.background} stopOpacity={1} />
          <Stop offset={1} stopColor={colors.background} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Rect width="100%" height={HEIGHT} fill={`url(#${id})`} />
    </Svg>
  );
});

const styles = StyleSheet.create({
  fade: { position: 'absolute', left: 0, right: 0 },
  top: { top: 0 },
  bottom: { bottom: 0 },
});
