/*
 * Translates between measured places, their keys and labels, and the text typed for them. A slot
 * is a point with a side, and a point without a pair has the side 'none'. The lists of points are
 * filtered from the fixed tables of girth points, so their order does not depend on the order in
 * which something was measured.
 */
import { POINT_IDS, pointById, pointLabel, POINTS } from '@/body/sizes/girthPoints';
import { round } from '@/foundation/language/round';
import { lowerFirst, upperFirst } from '@/foundation/language/russian';
import { formatPlain } from '@/foundation/language/units';
import type { BodySizesDay, GirthEntry } from '@/records/operationTypes';

export type GirthSide = NonNullable<GirthEntry['side']>;

/** One measured place: a point and its side. */
export interface GirthSlot {
  point: string;
  side: GirthSide;
}

/**
 * A girth without a side reads as 'none', so it matches the slot of an unpaired point.
 */
export const sideOf = ({ side = 'none' }: Pick<GirthEntry, 'side'>): GirthSide => side;

export const isAtPointAndSide = (
  girth: Pick<GirthEntry, 'point' | 'side'>,
  slot: GirthSlot,
): boolean => girth.point === slot.point && sideOf(girth) === slot.side;

/**
 * Gives 'waist' for an unpaired point and 'thigh:left' for one side of a pair. `SheetFields`
 * builds the same form by hand to set the focus.
 */
export const slotKey = ({ point, side }: GirthSlot): string =>
  side === 'none' ? point : `${point}:${side}`;

export function sideLabel(side: GirthSide, short = false, point?: string): string {
  if (side === 'none') return '';
  // Without a known pair the neuter words are used. The short forms are the same for all points.
  const { pair = ['правое', 'левое'] } = pointById.get(point ?? '') ?? {};
  const [right, left] = short ? ['пр.', 'лев.'] : pair;
  return side === 'right' ? right : left;
}

/** "Правое бедро" */
export function slotLabel({ point, side }: GirthSlot): string {
  const label = pointLabel(point);
  return side === 'none'
    ? label
    : `${upperFirst(sideLabel(side, false, point))} ${lowerFirst(label)}`;
}

/**
 * Unknown points give no slot. A pair gives its right side, and with `bothSides` the left one
 * after it.
 */
export function slotsOf(points: readonly string[], bothSides: boolean): GirthSlot[] {
  return points.flatMap((point): GirthSlot[] => {
    const known = pointById.get(point);
    if (!known) return [];
    if (!known.pair) return [{ point, side: 'none' }];
    const right: GirthSlot = { point, side: 'right' };
    return bothSides ? [right, { point, side: 'left' }] : [right];
  });
}

export function measuredPoints(days: readonly BodySizesDay[]): string[] {
  const measured = new Set(days.flatMap(day => day.girths.map(girth => girth.point)));
  return POINT_IDS.filter(id => measured.has(id));
}

/**
 * With nothing measured this gives waist, hips and thigh; a measured neck would come before them.
 */
export function shownPoints(days: readonly BodySizesDay[]): string[] {
  const measured = measuredPoints(days);
  return POINTS.filter(({ id, def }) => def || measured.includes(id)).map(({ id }) => id);
}

export const measuresBothSides = (days: readonly BodySizesDay[]): boolean =>
  days.some(day => day.girths.some(girth => girth.side === 'left'));

const MIN_CM = 10;
const MAX_CM = 250;

/** Null for an empty text, NaN for anything that is no girth. */
export function parseCm(text: string): number | null {
  const typed = text.trim().replace(',', '.');
  if (!typed) return null;
  const cm = Number(typed);
  // Any comparison with NaN is false, so text that is no number fails here too. '55,5' gives 55.5,
  // and both limits are allowed. They are checked before rounding, so 250.04 is refused although
  // it would round to 250.
  return cm >= MIN_CM && cm <= MAX_CM ? round(cm, 1) : Number.NaN;
}

export const cmText = (value: number): string => formatPlain(value, 1);
