import { outlineWidth, type PaintedPart } from '@/foundation/figure/paintFigure';
import Svg, { Path } from '@/platform/svg';

export interface FigureDrawingProps {
  viewBox: string;
  parts: readonly PaintedPart[];
  width: number;
  height: number;
}

/** One side of a body. */
export function FigureDrawing({ viewBox, parts, width, height }: FigureDrawingProps) {
  return (
    <Svg width={width} height={height} viewBox={viewBox}>
      {parts.map(({ d, fill, outline }, index) => (
        <Path
          key={index}
          d={d}
          fill={fill}
          stroke={outline}
          strokeWidth={outline && outlineWidth(viewBox, height)}
        />
      ))}
    </Svg>
  );
}
