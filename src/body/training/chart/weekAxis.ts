import type { BodyGroup, SegmentPoint } from '@/body/training/segmentPoints';
import { addDays, DAY_MS, parseDay, startOfWeek } from '@/foundation/language/days';
import type { CatalogExercise, WorkoutDetail } from '@/records/workoutRecords';
import { GROUPS, groupSummary } from '@/training-data/strength';
import { workoutDate } from '@/training-data/weekStreak';

export const WEEK_MS = 7 * DAY_MS;

/** Whole weeks from the first measurement to the present one, in milliseconds. */
export interface WeekAxis {
  t0: number;
  t1: number;
  /** Mondays. */
  weeks: number[];
}

export function axisOf(points: readonly SegmentPoint[], now = new Date()): WeekAxis {
  const [first, last] = [points[0], points.at(-1)].map(point =>
    parseDay(point?.m.measured_on ?? ''),
  ) as [Date, Date];
  const end = startOfWeek(last > now ? last : now);
  const weeks: number[] = [];
  for (let monday = startOfWeek(first); monday <= end; monday = addDays(monday, 7)) {
    weeks.push(monday.getTime());
  }
  return { t0: weeks[0] ?? end.getTime(), t1: end.getTime() + WEEK_MS, weeks };
}

type WeeklyVolumes = Record<BodyGroup, number[]>;

/** What both forms of the chart draw. */
export interface ChartProps {
  points: readonly SegmentPoint[];
  axis: WeekAxis;
  volumes: WeeklyVolumes | null;
  tooMany: boolean;
}

/** Kilograms by body group, one value for each week of the axis. */
export function weeklyVolumes(
  details: readonly WorkoutDetail[],
  { weeks }: WeekAxis,
  catalogById: ReadonlyMap<string, CatalogExercise>,
): WeeklyVolumes {
  const zeros = () => weeks.map(() => 0);
  const volumes: WeeklyVolumes = { arm: zeros(), trunk: zeros(), leg: zeros() };
  for (const detail of details) {
    const week = weeks.indexOf(startOfWeek(workoutDate(detail)).getTime());
    if (week < 0) continue;
    const totals = groupSummary([detail], catalogById);
    for (const group of GROUPS) {
      volumes[group][week] = (volumes[group][week] ?? 0) + totals[group].volume;
    }
  }
  return volumes;
}
