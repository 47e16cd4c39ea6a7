import { deltaOf, type MassDelta } from '@/body/training/massChange';
import type { BodyGroup, SegmentPoint } from '@/body/training/segmentPoints';
import { CHART_MAX_REQUESTS } from '@/body/training/workoutWindow';
import { dateLong, dateOf, monthShort } from '@/foundation/language/days';
import { NBSP, plural, typo } from '@/foundation/language/russian';
import { fixedWeightText } from '@/foundation/language/units';
import { groupLabels } from '@/training-data/strength';

/** What a chart tells of one group besides its line. */
interface MuscleStats {
  /** The newest muscle mass. */
  last: number | null;
  /** Since the first measurement that has one. */
  change: MassDelta | null;
  since: string;
}

export function muscleStats(points: readonly SegmentPoint[], group: BodyGroup): MuscleStats {
  const known = points.filter(point => point.masses[group].muscle !== null);
  const [first, newest] = [known[0], known.at(-1)];
  const last = newest?.masses[group].muscle ?? null;
  return {
    last,
    change: deltaOf(last, first?.masses[group].muscle ?? null),
    since: first?.m.measured_on ?? '',
  };
}

export function groupSpoken(
  group: BodyGroup,
  { last, change, since }: MuscleStats,
  compact: boolean,
): string {
  const mass = last === null ? `нет данных` : fixedWeightText(last);
  const day = change && (compact ? dateOf(since) : dateLong(since));
  return (
    `${groupLabels[group]}: мышцы ${mass}` +
    (change ? `, ${change.text} с ${day}` : '') +
    (change?.within ? ', в пределах точности замера' : '')
  );
}

export function chartCountsText(points: number, weeks: number): string {
  const measurements = plural(points, 'замер', 'замера', 'замеров');
  return `${points}${NBSP}${measurements} · ${weeks}${NBSP}${plural(weeks, 'неделя', 'недели', 'недель')}`;
}

/** "апр → июн" */
export function chartPeriodText(points: readonly SegmentPoint[], now = new Date()): string {
  return `${monthShort(points[0]?.m.measured_on ?? '')} → ${monthShort(now)}`;
}

export const TOO_MANY_WORKOUTS = typo(
  `Объём не показан: больше ${CHART_MAX_REQUESTS} тренировок за этот период.`,
);
