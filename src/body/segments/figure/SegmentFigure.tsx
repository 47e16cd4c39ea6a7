import { memo, useMemo } from 'react';
import { View } from 'react-native';
import Svg, { ClipPath, Defs, G, Path, Rect } from 'react-native-svg';

import { FigureViews, SideCaption } from '@/body/segments/figure/FigureViews';
import { segmentShapes, type SegmentTones } from '@/body/segments/figure/segmentShapes';
import type { BodySide, FigureSex } from '@/foundation/figure/anatomy';
import type { PaintedPart } from '@/foundation/figure/paintFigure';
import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';

interface SegmentFigureProps {
  sex: FigureSex;
  height: number;
  tones: SegmentTones;
  captions?: boolean;
  /** Between the front and the back. */
  gap?: number;
  accessibilityLabel?: string;
}

/** A body whose arms, trunk and legs have a colour each. */
export const SegmentFigure = memo(function SegmentFigure({
  sex,
  height,
  tones,
  captions = true,
  gap = 22,
  accessibilityLabel,
}: SegmentFigureProps) {
  const { right_arm, left_arm, trunk, right_leg, left_leg } = tones;
  // Another measurement with the same colours draws nothing anew.
  const same = useMemo(
    () => ({ right_arm, left_arm, trunk, right_leg, left_leg }),
    [right_arm, left_arm, trunk, right_leg, left_leg],
  );
  const view = { sex, height, tones: same, captions };
  return (
    <FigureViews gap={gap} accessibilityLabel={accessibilityLabel}>
      <SegmentView {...view} side="front" />
      <SegmentView {...view} side="back" />
    </FigureViews>
  );
});

type SegmentViewProps = Required<
  Pick<SegmentFigureProps, 'sex' | 'height' | 'tones' | 'captions'>
> & { side: BodySide };

const SegmentView = memo(function SegmentView({
  sex,
  side,
  height,
  tones,
  captions,
}: SegmentViewProps) {
  const { figureOff } = useTheme().colors;
  const id = useSvgId('vxSeg') + side;
  const { viewBox, aspect, base, halves } = useMemo(
    () => segmentShapes(sex, side, tones, figureOff),
    [sex, side, tones, figureOff],
  );
  const width = Math.round(height * aspect);
  return (
    <View>
      <Svg width={width} height={height} viewBox={viewBox}>
        <Defs>
          {halves.map(({ clip }, index) => (
            <ClipPath key={index} id={id + 'LR'[index]}>
              <Rect {...clip} />
            </ClipPath>
          ))}
        </Defs>
        <Shapes parts={base} />
        {halves.map(({ parts }, index) => (
          <G key={index} clipPath={`url(#${id}${'LR'[index]})`}>
            <Shapes parts={parts} />
          </G>
        ))}
      </Svg>
      {captions && <SideCaption side={side} width={width} top={6} />}
    </View>
  );
});

function Shapes({ parts }: { parts: readonly PaintedPart[] }) {
  return parts.map(({ d, fill }, index) => <Path key={index} d={d} fill={fill} />);
}
