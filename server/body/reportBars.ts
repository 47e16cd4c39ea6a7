import type { Mark } from './reportLines';

/**
 * What each bar says, from the top of the sheet. The analyser's own program saves the labels as a picture, so that
 * only numbers can be read. But each bar has its value at its end, below the scale.
 */
export function barsIn(lines: Mark[][]): Mark[][] {
  const scales = lines.map(marks => marks.filter(({ kind }) => kind === 'tick'));
  return scales.flatMap((scale, at) => {
    const [first, second] = scale;
    const last = scale.at(-1);
    if (!first || !second || !last) return [];
    const step = second.x - first.x;
    const next = scales.findIndex((other, line) => line > at && other.length > 0);
    const isBelow = ({ kind, x }: Mark) =>
      kind === 'number' && x > first.x - step && x < last.x + step;
    return [
      lines
        .slice(at + 1, next < 0 ? undefined : next)
        .flat()
        .filter(isBelow),
    ];
  });
}
