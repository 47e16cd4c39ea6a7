import Svg, { Path } from 'react-native-svg';

import { outlineWidth, type PaintedPart } from '@/foundation/figure/paintFigure';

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
          {...(outline && { stroke: outline, strokeWidth: outlineWidth(viewBox, height) })}
        />
      ))}
    </Svg>
  );
}
