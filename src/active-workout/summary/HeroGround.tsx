import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, RadialGradient, Rect, Stop } from 'react-native-svg';

import { useSvgId } from '@/body/useSvgId';
import { useTheme } from '@/foundation/useTheme';
import { withAlpha } from '@/workout-ui/intensityLook';

/** The glow behind the figures, stretched over its parent. */
export function HeroGround() {
  const { colors } = useTheme();
  const id = useSvgId('vxSummary');
  const [size, setSize] = useState({ width: 0, height: 0 });
  const [inner, middle, outer] = colors.heroGradient;
  const glows = [
    { id: `${id}teal`, color: colors.heroGlowTeal, cx: 90, cy: 0, r: 70 },
    { id: `${id}blue`, color: colors.heroGlowBlue, cx: 6, cy: 100, r: 65 },
  ];
  return (
    <View
      pointerEvents="none"
      style={StyleSheet.absoluteFill}
      onLayout={({ nativeEvent: { layout } }) =>
        setSize(known =>
          known.width === layout.width && known.height === layout.height
            ? known
            : { width: layout.width, height: layout.height },
        )
      }
    >
      {size.width > 0 && (
        <Svg {...size} viewBox="0 0 100 100" preserveAspectRatio="none">
          <Defs>
            <RadialGradient id={id} gradientUnits="userSpaceOnUse" cx={45} cy={30} r={100}>
              <Stop offset={0} stopColor={inner} />
              <Stop offset={0.55} stopColor={middle} />
              <Stop offset={1} stopColor={outer} />
            </RadialGradient>
            {glows.map(glow => (
              <RadialGradient
                key={glow.id}
                id={glow.id}
                gradientUnits="userSpaceOnUse"
                cx={glow.cx}
                cy={glow.cy}
                r={glow.r}
              >
                <Stop
                  offset={0}
                  stopColor={withAlpha(glow.color, 1)}
                  stopOpacity={opacityOf(glow.color)}
                />
                <Stop offset={0.7} stopColor={withAlpha(glow.color, 1)} stopOpacity={0} />
              </RadialGradient>
            ))}
          </Defs>
          {[id, ...glows.map(glow => glow.id)].map(fill => (
            <Rect key={fill} width={100} height={100} fill={`url(#${fill})`} />
          ))}
        </Svg>
      )}
    </View>
  );
}

/** On the phone a gradient takes opacity only as a property of its own. */
function opacityOf(color: string): number {
  return Number(/^rgba\(.*,\s*([\d.]+)\s*\)$/.exec(color)?.[1] ?? 1);
}
