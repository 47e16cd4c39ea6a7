import { CHART_MAX_REQUESTS } from '@/body/training/workoutWindow';
import { parseDay, startOfWeek } from '@/foundation/language/days';
import type { WorkoutTimes } from '@/foundation/language/days';
import type { Measurement, SegmentReading } from '@/records/accountRecords';
import { groupMass } from '@/training-data/bodyNorms';
import type { GroupTotals } from '@/training-data/strength';
import { workoutDate } from '@/training-data/weekStreak';

export type BodyGroup = keyof GroupTotals;

/** Kilograms; null where the analyser gave none. */
export interface TissueMasses {
  muscle: number | null;
  fat: number | null;
}

/** A measurement that tells muscle and fat by body group. */
export interface SegmentPoint {
  m: Measurement;
  masses: Record<BodyGroup, TissueMasses>;
}

/** How many of the newest measurements are looked at. */
export const MAX_MEASUREMENTS = 12;
const MAX_POINTS = 6;
/** With fewer points there is no chart. */
const MIN_POINTS = 3;

function massesOf(readings: readonly SegmentReading[]): SegmentPoint['masses'] {
  const of = (group: BodyGroup) => ({
    muscle: groupMass(readings, 'muscle', group),
    fat: groupMass(readings, 'fat', group),
  });
  return { arm: of('arm'), trunk: of('trunk'), leg: of('leg') };
}

const hasMuscle = (readings: readonly SegmentReading[]) =>
  readings.some(({ tissue_type, mass_kg }) => tissue_type === 'muscle' && mass_kg != null);

/** The newest measurements with muscle, oldest first; the chart under them must not ask for too many workouts. */
export function segmentPoints(
  measurements: readonly Measurement[],
  readingsById: Readonly<Record<string, readonly SegmentReading[]>>,
  done: readonly WorkoutTimes[],
): SegmentPoint[] {
  const points = measurements
    .flatMap(m => {
      const readings = readingsById[m.id];
      return readings && hasMuscle(readings) ? [{ m, masses: massesOf(readings) }] : [];
    })
    .slice(-MAX_POINTS);
  while (
    points.length > MIN_POINTS &&
    points[0] &&
    countSince(points[0].m, done) > CHART_MAX_REQUESTS
  ) {
    points.shift();
  }
  return points;
}

function countSince({ measured_on }: Measurement, done: readonly WorkoutTimes[]): number {
  const monday = startOfWeek(parseDay(measured_on));
  return done.filter(workout => workoutDate(workout) >= monday).length;
}

/**
 * The index of the compared pair's later point: the one picked on the chart, else the last one that is not
 * newer than the selected measurement, else the newest.
 */
export function pairEndIndex(
  points: readonly SegmentPoint[],
  measurements: readonly Measurement[],
  selectedId: string | null,
  pickedId: string | null | undefined,
): number {
  const placeOf = (id: string | null) => measurements.findIndex(m => m.id === id);
  const picked = points.findIndex(({ m }) => m.id === pickedId);
  if (picked >= 1) return picked;
  const selected = placeOf(selectedId);
  const upTo = selected < 0 ? -1 : points.findLastIndex(({ m }) => placeOf(m.id) <= selected);
  return upTo < 0 ? points.length - 1 : Math.max(1, upTo);
}
