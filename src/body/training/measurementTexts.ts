import { CHART_MAX_REQUESTS, measuredDayEnd } from '@/body/training/workoutWindow';
import { addDays, dateLong, dateOf, daysBetween, parseDay } from '@/foundation/language/days';
import { daysWord, NBSP, typo, workoutsWord } from '@/foundation/language/russian';
import type { Measurement } from '@/records/accountRecords';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { workoutDate } from '@/training-data/weekStreak';

/** "5 → 19 мая", joined "5 и 19 мая"; the month stands once where it is the same. */
export function spanLong(first: string, second: string, joined = false): string {
  const between = joined ? ' и ' : `${NBSP}→ `;
  const sameMonth = first.slice(0, 7) === second.slice(0, 7);
  const start = sameMonth ? parseDay(first).getDate() : dateLong(first);
  return start + between + dateLong(second);
}

/** `newer` is a later measurement that tells nothing by body group. */
export function sinceHeading(
  last: Measurement | null,
  lastAny: Measurement | null,
  bySegments = true,
): { title: string; newer: Measurement | null } {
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

/** Without a measurement the card looks back so many days, with today. */
const WITHOUT_DAYS = 28;

export function sinceCardStartMs(last: Measurement | null, now = new Date()): number {
  return last ? measuredDayEnd(last) : addDays(now, 1 - WITHOUT_DAYS).getTime();
}

interface SinceFacts {
  last: Measurement | null;
  lastAny: Measurement | null;
  bySegments: boolean;
  /** The workouts since then, newest first. */
  workouts: readonly WorkoutListItem[];
}

export function sinceCardTexts(
  { last, lastAny, bySegments, workouts }: SinceFacts,
  now = new Date(),
) {
  const { title, newer } = sinceHeading(last, lastAny, bySegments);
  const count = workoutsWord(workouts.length);
  if (!last) {
    const period = daysWord(WITHOUT_DAYS);
    const line = `за последние ${period} · мышцы и жир по группам появятся после замера InBody`;
    return { title, note: period, big: count, lines: [typo(line)] };
  }
  const [newest] = workouts;
  const lines = [
    newest
      ? `${count} без замера · последняя ${dateLong(workoutDate(newest))}`
      : 'Тренировок после замера не было',
  ];
  if (newer) {
    const day = dateOf(newer.measured_on);
    lines.push(`${day} — замер без сегментов. Для рук, корпуса и ног нужен InBody`);
  }
  return {
    title,
    note: `${dateOf(last.measured_on)} → сегодня`,
    big: agoText(Math.max(0, daysBetween(parseDay(last.measured_on), now))),
    lines: lines.map(typo),
  };
}

function agoText(days: number): string {
  if (days === 0) return 'Сегодня';
  return days === 1 ? 'Вчера' : `${daysWord(days)} назад`;
}
