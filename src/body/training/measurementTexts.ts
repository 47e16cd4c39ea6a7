import { CHART_MAX_REQUESTS } from '@/body/training/workoutWindow';
import { dateLong, parseDay } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import type { Measurement } from '@/records/accountRecords';

/** "5 → 19 мая", joined "5 и 19 мая"; the month stands once where it is the same. */
export function spanLong(first: string, second: string, joined = false): string {
  const between = joined ? ' и ' : `${NBSP}→ `;
  const sameMonth = first.slice(0, 7) === second.slice(0, 7);
  const start = sameMonth ? parseDay(first).getDate() : dateLong(first);
  return start + between + dateLong(second);
}

interface SinceHeading {
  title: string;
  /** A later measurement that tells nothing by body group. */
  newer: Measurement | null;
}

export function sinceHeading(
  last: Measurement | null,
  lastAny: Measurement | null,
  bySegments = true,
): SinceHeading {
  if (!bySegments) return { title: last ? 'С последнего замера' : 'Пока нет замера', newer: null };
  const isNewer =
    lastAny !== null &&
    lastAny.id !== last?.id &&
    (!last || lastAny.measured_on > last.measured_on);
  if (last) return { title: 'С замера по сегментам', newer: isNewer ? lastAny : null };
  return { title: isNewer ? 'Пока нет замера по сегментам' : 'Пока нет замера', newer: null };
}

/** Stands where the totals by body group would. */
export function totalsNote(tooMany: boolean, loading: boolean): string {
  if (tooMany) return `По группам не посчитано: больше ${CHART_MAX_REQUESTS} тренировок.`;
  return loading ? 'Загрузка тренировок…' : 'Не удалось загрузить тренировки.';
}
