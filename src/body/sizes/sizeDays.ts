import { type GirthSlot, isSlot, sideOf, slotKey } from '@/body/sizes/girthSlots';
import type { BodySizesDay, BodySizesPatch, GirthEntry } from '@/records/operationTypes';

export { refusedStatus } from '@/foundation/store/failures';

/** One edit that the server has yet to take. */
export type BodySizesOp = {
  id: string;
  /** When it was made, in milliseconds. */
  at: number;
  date: string;
} & (
  | { kind: 'put'; patch: BodySizesPatch; byCoach: boolean }
  /** `taken`: the day as it was shown then. */
  | { kind: 'delete'; taken: BodySizesDay | null }
  | { kind: 'restore'; day: BodySizesDay | null }
);

export const girthOf = (
  day: BodySizesDay | null | undefined,
  slot: GirthSlot,
): GirthEntry | undefined => day?.girths.find(girth => isSlot(girth, slot));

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
    const at = girths.findIndex(girth => isSlot(girth, { point, side }));
    if (cm === null) {
      if (at >= 0) girths.splice(at, 1);
    } else if (girths[at]?.cm !== cm) {
      girths.splice(at < 0 ? girths.length : at, 1, { point, side, cm, by_coach: byCoach });
    }
  }
  return dayWith({ measured_on: date, ...weight, girths });
}

/** Values that the day has got since it was deleted stay, on the server too. */
function restored(now: BodySizesDay | undefined, taken: BodySizesDay): BodySizesDay {
  if (!now) return taken;
  const isMissing = (girth: GirthEntry) =>
    !girthOf(now, { point: girth.point, side: sideOf(girth) });
  const weighed = now.weight_kg === null ? taken : now;
  const girths = [...now.girths, ...taken.girths.filter(isMissing)];
  return dayWith({ ...weighed, girths }) ?? now;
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
    if (op.kind === 'restore') next = op.day ? restored(now, op.day) : now;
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
