import {
  formatDistanceNumber,
  formatPlain,
  formatWeight,
  parseDistance,
  parseWeight,
} from '@/foundation/language/units';
import { formatClock, parseDuration, parseNumber } from '@/training-data/trainingMath';
import type { SetColumn } from '@/workout-ui/set/setTable';

/** How a cell shows and reads its value. */
export interface CellFormat {
  format?: (value: number) => string;
  parse?: (text: string) => number | null;
  keyboard?: 'decimal-pad' | 'number-pad';
  placeholder?: string;
  /** The kind of steps that the bar over the keyboard offers. */
  step?: SetColumn;
}

export const weightCell = {
  format: value => formatWeight(value),
  parse: text => parseWeight(text),
  keyboard: 'decimal-pad',
  step: 'weight',
} as const satisfies CellFormat;

export const durationCell = {
  format: formatClock,
  parse(text) {
    const seconds = parseDuration(text);
    return seconds === null ? null : Math.max(0, Math.round(seconds));
  },
  keyboard: 'decimal-pad',
  placeholder: 'мин',
  step: 'time',
} as const satisfies CellFormat;

export const distanceCell = {
  format: value => formatDistanceNumber(value),
  parse: text => parseDistance(text),
  keyboard: 'decimal-pad',
  step: 'distance',
} as const satisfies CellFormat;

export const repsCell = {
  format: value => formatPlain(value, 0),
  parse(text) {
    const reps = parseNumber(text);
    return reps === null ? null : Math.round(reps);
  },
  keyboard: 'number-pad',
  step: 'reps',
} as const satisfies CellFormat;

let lastId = 0;

/** Ids begin at 1, so that 0 can stand for no cell. */
export function newCellId(): number {
  lastId += 1;
  return lastId;
}

/** Widths of the heavy face in parts of the font size. */
const DIGIT = 0.64;
const MARK = 0.32;
const LETTER = 0.75;
const LINE = 1.37;

/** The largest size at which a text fits into this room. */
export function fittingFontSize(text: string, width: number, height: number): number {
  const widthOf = (sign: string) =>
    /\d/.test(sign) ? DIGIT : /[.,:\s]/.test(sign) ? MARK : LETTER;
  const across = Array.from(text).reduce((sum, sign) => sum + widthOf(sign), 0);
  return Math.min(width / Math.max(1, across), height / LINE);
}
