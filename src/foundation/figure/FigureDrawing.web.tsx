import type { FigureDrawingProps } from '@/foundation/figure/FigureDrawing';
import { outlineWidth } from '@/foundation/figure/paintFigure';

/** The browser's own shapes: a list of figures is drawn several times faster than through the package. */
export function FigureDrawing({ viewBox, parts, width, height }: FigureDrawingProps) {
  return (
    <svg width={width} height={height} viewBox={viewBox}>
      {parts.map(({ d, fill, outline }, index) => (
        <path
          key={index}
          d={d}
          fill={fill}
          stroke={outline}
          strokeWidth={outline && outlineWidth(viewBox, height)}
        />
      ))}
    </svg>
  );
}
