import { memo } from 'react';

import {
  FigureView,
  FigureViews,
  HalfClips,
  SideCaption,
} from '@/body/segments/figure/FigureViews';
import { segmentShapes, type SegmentTones } from '@/body/segments/figure/segmentShapes';
import type { BodySide, FigureSex } from '@/foundation/figure/anatomy';
import type { PaintedPart } from '@/foundation/figure/paintFigure';
import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';
import { G, Path } from '@/platform/svg';
import { propsComparator } from '@/workout-ui/propsComparator';

interface SegmentViewProps {
  sex: FigureSex;
  height: number;
  tones: SegmentTones;
  captions?: boolean;
}

interface SegmentFigureProps extends SegmentViewProps {
  /** Between the front and the back. */
  gap?: number;
  accessibilityLabel?: string;
}

/** A body whose arms, trunk and legs have a colour each. */
export function SegmentFigure({ gap = 22, accessibilityLabel, ...view }: SegmentFigureProps) {
  return (
    <FigureViews gap={gap} accessibilityLabel={accessibilityLabel}>
      <SegmentView {...view} side="front" />
      <SegmentView {...view} side="back" />
    </FigureViews>
  );
}

const SegmentView = memo(function SegmentView({
  sex,
  side,
  height,
  tones,
  captions = true,
}: SegmentViewProps & { side: BodySide }) {
  const { figureOff } = useTheme().colors;
  const id = useSvgId('vxSeg') + side;
  const { viewBox, aspect, base, halves } = segmentShapes(sex, side, tones, figureOff);
  return (
    <FigureView
      width={Math.round(height * aspect)}
      height={height}
      viewBox={viewBox}
      caption={captions && <SideCaption side={side} top={6} />}
    >
      <HalfClips id={id} halves={halves} />
      <Shapes parts={base} />
      {halves.map(({ parts }, index) => (
        <G key={index} clipPath={`url(#${id}${index})`}>
          <Shapes parts={parts} />
        </G>
      ))}
    </FigureView>
  );
}, propsComparator('tones'));

function Shapes({ parts }: { parts: readonly PaintedPart[] }) {
  return parts.map(({ d, fill }, index) => <Path key={index} d={d} fill={fill} />);
}
