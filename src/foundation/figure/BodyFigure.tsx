import { memo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { ANATOMY, type BodySide, type FigureSex } from '@/foundation/figure/anatomy';
import { FigureDrawing } from '@/foundation/figure/FigureDrawing';
import { type FigureFills, fillsKey } from '@/foundation/figure/figureFills';
import { HeartGlyph } from '@/foundation/figure/HeartGlyph';
import { heartColor, mergePartsByColor, paintFigure } from '@/foundation/figure/paintFigure';
import { round } from '@/foundation/language/round';
import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';
import Svg, { Defs, Ellipse, RadialGradient, Stop } from '@/platform/svg';

interface BodyFigureProps {
  fills: FigureFills;
  /** Colour of muscles without a fill; the page's usual one when absent. */
  idle?: string;
  /** Colour of head, hands, feet and the like; the page's usual one when absent. */
  off?: string;
  height: number;
  sex?: FigureSex;
  gap?: number;
  /** One drawing instead of both. */
  side?: BodySide | null;
  /** Colour of a soft halo behind the figure. */
  glow?: string | null;
  glowOpacity?: number;
  outlines?: FigureFills | null;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
}

const SIDES = ['front', 'back'] as const;

/** Maps made anew with the same colours cause no redraw: figures stand in long lists. */
export const BodyFigure = memo(function BodyFigure({
  fills,
  idle,
  off,
  height,
  sex = 'male',
  gap = 5,
  side,
  glow,
  glowOpacity = 0.08,
  outlines,
  accessibilityLabel,
  style,
}: BodyFigureProps) {
  const { colors } = useTheme();
  const paints = {
    fills,
    idle: idle ?? colors.figureIdle,
    off: off ?? colors.figureOff,
    outlines,
  };
  const views = SIDES.filter(name => !side || name === side).map(name => {
    const view = ANATOMY[sex][name];
    const parts = mergePartsByColor(paintFigure(view, name, paints));
    return { name, parts, viewBox: view.viewBox, width: round(height * view.aspect, 1) };
  });
  const width = views.reduce((sum, view) => sum + view.width, gap * (views.length - 1));
  const voice = accessibilityLabel
    ? ({ accessible: true, accessibilityRole: 'image', accessibilityLabel } as const)
    : { 'aria-hidden': true };

  const heart = heartColor(fills);
  if (heart) {
    const size = round(height * 0.62, 1);
    return (
      <View {...voice} style={[styles.heart, { height, width: Math.max(width, size) }, style]}>
        <HeartGlyph color={heart} size={size} />
      </View>
    );
  }
  return (
    <View {...voice} style={[styles.figure, { height, width, gap }, style]}>
      {glow ? <Halo color={glow} opacity={glowOpacity} width={width} height={height} /> : null}
      {views.map(({ name, parts, viewBox, width: ownWidth }) => (
        <FigureDrawing
          key={name}
          viewBox={viewBox}
          parts={parts}
          width={ownWidth}
          height={height}
        />
      ))}
    </View>
  );
}, looksSame);

function looksSame(before: BodyFigureProps, after: BodyFigureProps): boolean {
  const names = Object.keys({ ...before, ...after }) as (keyof BodyFigureProps)[];
  return names.every(name =>
    name === 'fills' || name === 'outlines'
      ? fillsKey(before[name]) === fillsKey(after[name])
      : before[name] === after[name],
  );
}

interface HaloProps {
  color: string;
  opacity: number;
  width: number;
  height: number;
}

function Halo({ color, opacity, width, height }: HaloProps) {
  const id = useSvgId('vxGlow');
  const size = { width: width + 20, height: 0.8 * height };
  return (
    <Svg {...size} pointerEvents="none" style={[styles.halo, { top: 0.14 * height }]}>
      <Defs>
        <RadialGradient id={id} cx="50%" cy="56%" r="50%" fx="50%" fy="56%">
          <Stop offset={0} stopColor={color} stopOpacity={opacity} />
          <Stop offset={1} stopColor={color} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Ellipse
        cx={size.width / 2}
        cy={size.height / 2}
        rx={size.width / 2}
        ry={size.height / 2}
        fill={`url(#${id})`}
      />
    </Svg>
  );
}

const styles = StyleSheet.create({
  figure: { flexDirection: 'row', alignItems: 'flex-end' },
  heart: centred,
  halo: { position: 'absolute', left: -12 },
});
