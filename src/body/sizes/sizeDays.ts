import { type GirthSlot, isAtPointAndSide, sideOf, slotKey } from '@/body/sizes/girthSlots';
import type {
  BodySizesDay,
  BodySizesPatch,
  BodySizeValues,
  GirthEntry,
} from '@/records/operationTypes';

export type { BodySizeValues } from '@/records/operationTypes';

export { refusedStatus } from '@/foundation/store/failures';

/** One edit that the server has yet to take. */
export type BodySizesOp = {
  id: string;
  /** When it was made, in milliseconds. */
  at: number;
  date: string;
} & (Put | Deletion | Restoring);

interface Put {
  kind: 'put';
  patch: BodySizesPatch;
  byCoach: boolean;
  /** The day as it was shown then: newer values aren't replaced. */
  seen?: BodySizeValues;
}
interface Deletion {
  kind: 'delete';
  /** The day as it was shown then; only its values are deleted. */
  taken: BodySizesDay | null;
}
interface Restoring {
  kind: 'restore';
  day: BodySizesDay | null;
}

export const girthOf = (
  day: Pick<BodySizesDay, 'girths'> | null | undefined,
  slot: GirthSlot,
): GirthEntry | undefined => day?.girths.find(girth => isAtPointAndSide(girth, slot));

const isCoachs = (day: Omit<BodySizesDay, 'by_coach'>) =>
  (day.weight_kg !== null && day.weight_by_coach === true) ||
  day.girths.some(girth => girth.by_coach === true);

/** A day without values is no day. */
const dayWith = (day: Omit<BodySizesDay, 'by_coach'>): BodySizesDay | null =>
  day.weight_kg === null && day.girths.length === 0 ? null : { ...day, by_coach: isCoachs(day) };

export function applyPatch(
  day: BodySizesDay | null | undefined,
  date: string,
  patch: BodySizesPatch,
  byCoach: boolean,
): BodySizesDay | null {
  const { weight_kg = null, weight_by_coach = false, weight_updated_at } = day ?? {};
  let weight = { weight_kg, weight_by_coach, weight_updated_at };
  if (patch.weight_kg !== undefined && patch.weight_kg !== weight_kg) {
    weight = { weight_kg: patch.weight_kg, weight_by_coach: byCoach, weight_updated_at: null };
  }
  const girths = [...(day?.girths ?? [])];
  for (const { point, side = 'none', cm } of patch.girths ?? []) {
    const at = girths.findIndex(girth => isAtPointAndSide(girth, { point, side }));
    if (cm === null) {
      if (at >= 0) girths.splice(at, 1);
    } else if (girths[at]?.cm !== cm) {
      girths.splice(at < 0 ? girths.length : at, 1, { point, side, cm, by_coach: byCoach });
    }
  }
  return dayWith({ measured_on: date, ...weight, girths });
}

const slotOf = (girth: Pick<GirthEntry, 'point' | 'side'>) => ({
  point: girth.point,
  side: sideOf(girth),
});

/** An equal number typed at another time is another value; one typed on this phone has no time yet. */
const isSameTime = (one?: string | null, other?: string | null) => !one || !other || one === other;

/** `day` without the values of `taken`: one that was changed since then stays. */
export function withoutValues<Day extends BodySizeValues>(day: Day, taken: BodySizeValues): Day {
  const isWeightTaken =
    day.weight_kg === taken.weight_kg && isSameTime(day.weight_updated_at, taken.weight_updated_at);
  const isLeft = (girth: GirthEntry) => {
    const other = girthOf(taken, slotOf(girth));
    return other?.cm !== girth.cm || !isSameTime(other.updated_at, girth.updated_at);
  };
  return {
    ...day,
    ...(isWeightTaken && { weight_kg: null, weight_by_coach: false, weight_updated_at: null }),
    girths: day.girths.filter(isLeft),
  };
}

/** `day` with the values of `other` that it lacks. */
export function filledFrom<Day extends BodySizeValues>(day: Day, other: Day): Day {
  const isMissing = (girth: GirthEntry) => !girthOf(day, slotOf(girth));
  const weighed = day.weight_kg === null ? other : day;
  return { ...weighed, girths: [...day.girths, ...other.girths.filter(isMissing)] };
}

/** Only the values of the day that were entered after that moment. */
export const valuesSince = (day: BodySizeValues, moment: string): BodySizeValues => ({
  ...day,
  weight_kg: (day.weight_updated_at ?? '') > moment ? day.weight_kg : null,
  girths: day.girths.filter(({ updated_at = '' }) => updated_at > moment),
});

/** The patch without what would replace newer values than the day of which its author knew. */
export function withoutOutdated(
  { weight_kg, girths }: BodySizesPatch,
  day: BodySizeValues,
  seen: BodySizeValues,
): BodySizesPatch {
  const newer = withoutValues(day, seen);
  return {
    weight_kg: newer.weight_kg === null ? weight_kg : undefined,
    girths: girths?.filter(girth => !girthOf(newer, slotOf(girth))),
  };
}

const byDate = (a: BodySizesDay, b: BodySizesDay) => (a.measured_on < b.measured_on ? -1 : 1);

/** The server's days with the edits on top, by date. */
export function withOps(
  days: readonly BodySizesDay[],
  ops: readonly BodySizesOp[],
): BodySizesDay[] {
  const byDay = new Map(days.map(day => [day.measured_on, day]));
  for (const op of ops) {
    const now = byDay.get(op.date);
    let next: BodySizesDay | null | undefined = null;
    if (op.kind === 'put') next = applyPatch(now, op.date, op.patch, op.byCoach);
    if (op.kind === 'delete') next = now && op.taken && dayWith(withoutValues(now, op.taken));
    if (op.kind === 'restore')
      next = now && op.day ? dayWith(filledFrom(now, op.day)) : (op.day ?? now);
    if (next) byDay.set(op.date, next);
    else byDay.delete(op.date);
  }
  return [...byDay.values()].sort(byDate);
}

/** The server's answer takes the place of the day; an empty one removes it. */
export function withDay(
  days: readonly BodySizesDay[],
  date: string,
  day: BodySizesDay | null | undefined,
): BodySizesDay[] {
  const others = days.filter(({ measured_on }) => measured_on !== date);
  const stored = day && dayWith(day);
  return stored ? [...others, stored].sort(byDate) : others;
}

/** What was typed and isn't there; null when nothing is missing. */
export function unappliedPatch(
  day: BodySizeValues | null | undefined,
  { weight_kg, girths }: BodySizesPatch,
): BodySizesPatch | null {
  const isWeightMissing = typeof weight_kg === 'number' && day?.weight_kg !== weight_kg;
  const missing = (girths ?? []).filter(
    girth => girth.cm !== null && girthOf(day, slotOf(girth))?.cm !== girth.cm,
  );
  if (!isWeightMissing && missing.length === 0) return null;
  return {
    ...(isWeightMissing && { weight_kg }),
    ...(missing.length > 0 && { girths: missing }),
  };
}

const SAME = 0.005;
const isSame = (a: number | null, b: number | null) =>
  a === b || (a !== null && b !== null && Math.abs(a - b) < SAME);

/**
 * What differs from the stored day; null when nothing does. A weight that is undefined, or a slot
 * that is missing in `values`, was not touched.
 */
export function patchFrom(
  day: BodySizesDay | null | undefined,
  weight: number | null | undefined,
  values: Readonly<Record<string, number | null>>,
  slots: readonly GirthSlot[],
): BodySizesPatch | null {
  const girths = slots.flatMap(slot => {
    const cm = values[slotKey(slot)];
    if (cm === undefined || isSame(cm, girthOf(day, slot)?.cm ?? null)) return [];
    return [{ ...slot, cm }];
  });
  const weighs = weight !== undefined && !isSame(weight, day?.weight_kg ?? null);
  if (!weighs && girths.length === 0) return null;
  return { ...(weighs && { weight_kg: weight }), ...(girths.length > 0 && { girths }) };
}
