import type { FigureDrawingProps } from '@/foundation/figure/FigureDrawing';
import { outlineWidth, type PaintedPart } from '@/foundation/figure/paintFigure';
import { afterFirstDrawing, isFirstDrawing } from '@/platform/firstDrawing';

/** A picture instead of shapes: the browser lays out none of its lines, and equal figures of a list share one. */
export function FigureDrawing(props: FigureDrawingProps) {
  const { width, height } = props;
  // To the browser each is a document of its own: at the start of the app words and buttons come first.
  const waits = isFirstDrawing();
  const showLater = (image: HTMLImageElement | null) =>
    image ? afterFirstDrawing(() => void (image.src = pictureOf(props))) : undefined;
  return (
    <img
      ref={waits ? showLater : undefined}
      alt=""
      decoding="sync"
      draggable={false}
      width={width}
      height={height}
      src={waits ? undefined : pictureOf(props)}
    />
  );
}

const MOST_PICTURES = 200;
const pictures = new Map<string, string>();

function pictureOf({ viewBox, parts, height }: FigureDrawingProps): string {
  const line = parts.some(part => part.outline) ? outlineWidth(viewBox, height) : 0;
  // Of one drawing, parts of the same length are the same parts.
  const looks = parts.map(({ d, fill, outline }) => [d.length, fill, outline].join());
  const key = [viewBox, line, ...looks].join(';');
  const picture = pictures.get(key) ?? drawn(viewBox, parts, line);
  if (pictures.size >= MOST_PICTURES) pictures.clear();
  pictures.set(key, picture);
  return picture;
}

const drawn = (viewBox: string, parts: readonly PaintedPart[], line: number) =>
  `data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' viewBox='${viewBox}'>${parts
    .map(part => shape(part, line))
    .join('')}</svg>`;

const shape = ({ d, fill, outline }: PaintedPart, line: number) =>
  `<path d='${d}' fill='${inUrl(fill)}'${
    outline ? ` stroke='${inUrl(outline)}' stroke-width='${line}'` : ''
  }/>`;

/** A plain # would end the address. */
const inUrl = (color: string) => color.replace('#', '%23');
