import type { Line, Mark } from './reportLines';

const MIN_TICKS = 5;

/** The rising numbers at even distances above a bar. */
function scaleIn({ marks }: Line): Mark[] {
  let scale: Mark[] = [];
  for (const mark of marks) {
    const [first, second = mark] = scale;
    const last = scale.at(-1);
    const isNext =
      first && last && mark.value > last.value && mark.x - last.x < 2 * (second.x - first.x);
    if (isNext) scale.push(mark);
    else if (scale.length >= MIN_TICKS) break;
    else scale = [mark];
  }
  return scale.length >= MIN_TICKS ? scale : [];
}

/**
 * What each bar says, from the top of the sheet. The analyser's own program saves the labels as a picture, so that
 * only numbers can be read. But each bar has its value at its end, below the scale.
 */
export function barsIn(lines: Line[]): Mark[][] {
  const scales = lines.map(scaleIn);
  return scales.flatMap((scale, at) => {
    const [first, second] = scale;
    const last = scale.at(-1);
    if (!first || !second || !last) return [];
    const step = second.x - first.x;
    const next = scales.findIndex((other, line) => line > at && other.length > 0);
    const isBelow = ({ kind, x }: Mark) =>
      kind === 'number' && x > first.x - step && x < last.x + step;
    const below = lines.slice(at + 1, next < 0 ? undefined : next);
    return [below.flatMap(({ marks }) => marks.filter(isBelow))];
  });
}
