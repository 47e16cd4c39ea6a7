import { memo } from 'react';

import {
  type FatDrawing,
  type FatInputs,
  fatDrawing,
  fatLayerOpacity,
  visceralOpacity,
} from '@/body/segments/figure/fatLayers';
import {
  FigureView,
  FigureViews,
  HalfClips,
  SideCaption,
} from '@/body/segments/figure/FigureViews';
import type { BodySide } from '@/foundation/figure/anatomy';
import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';
import { ClipPath, Defs, G, Mask, Path, Pattern, Rect } from '@/platform/svg';
import { propsComparator } from '@/workout-ui/propsComparator';

interface FatViewProps extends Omit<FatInputs, 'side' | 'share' | 'muscle' | 'off'> {
  /** Tints the belly. */
  visceral?: { level: number; color: string } | null;
  captions?: boolean;
}

interface FatLayerFigureProps extends FatViewProps {
  gap?: number;
  accessibilityLabel?: string;
}

/**
 * A body with bands of fat around it: a thicker band means more fat against the norm, whose end is
 * the dashed line.
 */
export function FatLayerFigure({ gap = 6, accessibilityLabel, ...view }: FatLayerFigureProps) {
  return (
    <FigureViews gap={gap} accessibilityLabel={accessibilityLabel}>
      <FatView {...view} side="front" />
      <FatView {...view} side="back" />
    </FigureViews>
  );
}

const FatView = memo(
  function FatView({
    side,
    visceral,
    captions = true,
    ...figure
  }: FatViewProps & { side: BodySide }) {
    const { colors, themeName } = useTheme();
    const id = useSvgId('vxFat') + side;
    const drawing = fatDrawing({
      ...figure,
      side,
      share: fatLayerOpacity(themeName),
      muscle: colors.segmentFatMuscle,
      off: colors.segmentFatOff,
    });
    const { box, width, halves, trunkClip, base, body, belly } = drawing;
    return (
      <FigureView
        width={width}
        height={figure.height}
        viewBox={`${box.x} ${box.y} ${box.width} ${box.height}`}
        caption={captions && <SideCaption side={side} top={4} inset={10} />}
      >
        <HalfClips id={id} halves={halves} />
        <Defs>
          <ClipPath id={`${id}T`}>
            <Rect {...trunkClip} />
          </ClipPath>
          <Stripes id={`${id}D`} {...drawing.stripe} color={colors.segmentFatNormLine} />
          <NormMask id={`${id}M`} drawing={drawing} />
        </Defs>
        {halves.map(({ bands }, index) => (
          <G key={index} clipPath={`url(#${id}${index})`}>
            {bands.map(({ region, d, fill, edge, edgeWidth, width: bandWidth }) => (
              <G key={region} clipPath={region === 'trunk' ? `url(#${id}T)` : undefined}>
                <Path d={d} fill={edge} stroke={edge} strokeWidth={edgeWidth} {...ROUND} />
                <Path d={d} fill={fill} stroke={fill} strokeWidth={bandWidth} {...ROUND} />
              </G>
            ))}
          </G>
        ))}
        <Path
          d={base.d}
          fill={colors.segmentFatBase}
          stroke={colors.segmentFatBase}
          strokeWidth={base.width}
          strokeLinejoin="round"
        />
        {body.map(({ d, fill }, index) => (
          <Path key={index} d={d} fill={fill} />
        ))}
        {side === 'front' && visceral && (
          <Path d={belly} fill={visceral.color} fillOpacity={visceralOpacity(visceral.level)} />
        )}
        <Rect {...box} fill={`url(#${id}D)`} mask={`url(#${id}M)`} />
      </FigureView>
    );
  },
  propsComparator('layers', 'normTop', 'visceral'),
);

const ROUND = { strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

interface StripesProps {
  id: string;
  period: number;
  width: number;
  color: string;
}

function Stripes({ id, period, width, color }: StripesProps) {
  return (
    <Pattern
      id={id}
      patternUnits="userSpaceOnUse"
      patternTransform="rotate(45)"
      width={period}
      height={period}
    >
      <Rect width={width} height={period} fill={color} />
    </Pattern>
  );
}

/** Leaves a thin ring just outside all bands together. */
function NormMask({ id, drawing: { box, norm, normLine } }: { id: string; drawing: FatDrawing }) {
  const rings = [
    { color: 'white', wider: normLine },
    { color: 'black', wider: 0 },
  ];
  return (
    <Mask id={id} maskUnits="userSpaceOnUse" {...box}>
      {rings.map(({ color, wider }) =>
        norm.map(({ d, width }, index) => (
          <Path
            key={`${color}${index}`}
            d={d}
            fill={color}
            stroke={color}
            strokeWidth={width + wider}
            {...ROUND}
          />
        )),
      )}
    </Mask>
  );
}
