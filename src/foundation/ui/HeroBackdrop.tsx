import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { withAlpha } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';
import type { Size } from '@/foundation/useMeasuredSize';
import Svg, { Defs, RadialGradient, Rect, Stop } from '@/platform/svg';

/** Places are shares of the card, sizes are points. */
type Glow = { x: number; y: number; width: number; height: number };
export type Glows = Record<'teal' | 'blue', Glow>;

const HOME_GLOWS: Glows = {
  teal: { x: 0.88, y: 0.16, width: 260, height: 200 },
  blue: { x: 0.08, y: 1, width: 240, height: 180 },
};

/** Three lights behind the content of a card of this size. */
export const HeroBackdrop = memo(function HeroBackdrop({
  width,
  height,
  glows = HOME_GLOWS,
}: Size & { glows?: Glows }) {
  const { colors } = useTheme();
  const id = useSvgId('');
  // Before the card is measured, the lights stand as in a usual card, so that they are there from
  // the first picture on.
  const w = width || 380;
  const h = height || 240;
  const [inner, middle, outer] = colors.heroGradient;
  const placed = ({ x, y, width, height }: Glow) =>
    `translate(${x * w} ${y * h}) scale(${width} ${height})`;
  const lights = [
    {
      id: `${id}b`,
      place: `translate(${0.45 * w} ${0.3 * h}) scale(${1.2 * w} ${h})`,
      stops: [lightStop(0, inner), lightStop(0.55, middle), lightStop(1, outer)],
    },
    {
      id: `${id}t`,
      place: placed(glows.teal),
      stops: [lightStop(0, colors.heroGlowTeal), lightStop(0.7, withAlpha(colors.heroGlowTeal, 0))],
    },
    {
      id: `${id}l`,
      place: placed(glows.blue),
      stops: [lightStop(0, colors.heroGlowBlue), lightStop(0.7, withAlpha(colors.heroGlowBlue, 0))],
    },
  ];
  return (
    <View pointerEvents="none" style={styles.backdrop}>
      <Svg width="100%" height="100%" viewBox={`0 0 ${w} ${h}`} preserveAspectRatio="none">
        <Defs>
          {lights.map(({ id: light, place, stops }) => (
            <RadialGradient
              key={light}
              id={light}
              gradientUnits="userSpaceOnUse"
              cx={0}
              cy={0}
              r={1}
              gradientTransform={place}
            >
              {stops}
            </RadialGradient>
          ))}
        </Defs>
        {lights.map(({ id: light }) => (
          <Rect key={light} width={w} height={h} fill={`url(#${light})`} />
        ))}
      </Svg>
    </View>
  );
});

/** On the phone a gradient takes opacity only as a property of its own. */
export function lightStop(offset: number, color: string) {
  const opacity = Number(/^rgba\(.*,\s*([\d.]+)\s*\)$/.exec(color)?.[1] ?? 1);
  return (
    <Stop key={offset} offset={offset} stopColor={withAlpha(color, 1)} stopOpacity={opacity} />
  );
}

const styles = StyleSheet.create({
  // A card that grows stretches its lights until it is measured again.
  backdrop: { position: 'absolute', inset: -1 },
});
