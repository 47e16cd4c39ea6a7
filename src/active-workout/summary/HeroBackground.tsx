import { StyleSheet, View } from 'react-native';

import { withAlpha } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { lightStop } from '@/foundation/ui/HeroBackdrop';
import { useSvgId } from '@/foundation/ui/useSvgId';
import Svg, { Defs, RadialGradient, Rect } from '@/platform/svg';

/** The glow behind the figures, stretched over its parent. */
export function HeroBackground() {
  const { heroGradient, heroGlowTeal, heroGlowBlue } = useTheme().colors;
  const id = useSvgId('vxSummary');
  const [inner, middle, outer] = heroGradient;
  const glow = (color: string) => [lightStop(0, color), lightStop(0.7, withAlpha(color, 0))];
  const lights = [
    {
      place: { id, cx: 45, cy: 30, r: 100 },
      stops: [lightStop(0, inner), lightStop(0.55, middle), lightStop(1, outer)],
    },
    { place: { id: `${id}teal`, cx: 90, cy: 0, r: 70 }, stops: glow(heroGlowTeal) },
    { place: { id: `${id}blue`, cx: 6, cy: 100, r: 65 }, stops: glow(heroGlowBlue) },
  ];
  return (
    <View pointerEvents="none" style={StyleSheet.absoluteFill}>
      <Svg width="100%" height="100%" viewBox="0 0 100 100" preserveAspectRatio="none">
        <Defs>
          {lights.map(({ place, stops }) => (
            <RadialGradient key={place.id} gradientUnits="userSpaceOnUse" {...place}>
              {stops}
            </RadialGradient>
          ))}
        </Defs>
        {lights.map(({ place }) => (
          <Rect key={place.id} width={100} height={100} fill={`url(#${place.id})`} />
        ))}
      </Svg>
    </View>
  );
}
