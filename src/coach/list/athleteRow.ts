import { dateShort, daysBetween, parseDay, weekdayOf } from '@/foundation/language/days';
import { daysWord, lowerFirst, NBSP, plural } from '@/foundation/language/russian';
import type { CoachAthleteRow } from '@/records/operationTypes';
import type { OutboxEntry } from '@/records/workoutTypes';
import { DEFAULT_WEEK_GOAL } from '@/training-data/weekStreak';
import { summaryTitle } from '@/training-data/workoutTitles';

export { DEFAULT_WEEK_GOAL };

const IDLE_DAYS = 7;
const SOON_DAYS = 3;
const NEXT_DAYS = 7;

/** What asks for the coach's attention. */
export interface AthleteFlag {
  text: string;
  kind: 'check' | 'record' | 'idle' | 'noPlan';
}

/** Whole days from one day key to another. */
const daysFrom = (from: string, to: string) => daysBetween(parseDay(from), parseDay(to));

/** "Сегодня", "Вчера", "Завтра", "Пн, 3 мар" */
export function dayWord(day: string, today: string): string {
  const ahead = daysFrom(today, day);
  if (ahead === 0) return 'Сегодня';
  if (ahead === -1) return 'Вчера';
  if (ahead === 1) return 'Завтра';
  return `${weekdayOf(day)},${NBSP}${dateShort(day)}`;
}

const hasNew = (row: CoachAthleteRow) => (row.new_count ?? 0) > 0;

export function needsCheck(row: CoachAthleteRow): boolean {
  return hasNew(row) || Boolean(row.record);
}

export function withoutPlan(row: CoachAthleteRow): boolean {
  return !row.planned_soon;
}

export function flagsFor(row: CoachAthleteRow): AthleteFlag[] {
  const flags: AthleteFlag[] = [];
  const idle = row.idle_days ?? 0;
  if (hasNew(row)) flags.push({ text: 'Проверить', kind: 'check' });
  if (row.record) flags.push({ text: 'Рекорд', kind: 'record' });
  const isTraining = row.next?.status === 'in_progress';
  if (idle >= IDLE_DAYS && !isTraining)
    flags.push({ text: `${daysWord(idle)} без тренировок`, kind: 'idle' });
  if (withoutPlan(row)) flags.push({ text: 'Без плана', kind: 'noPlan' });
  return flags;
}

/** What the athlete did last. */
export function lastLine(row: CoachAthleteRow, today: string): { text: string; muted: boolean } {
  const { last, record } = row;
  if (!last) return { text: 'Тренировок пока нет', muted: true };
  const ago = daysFrom(last.day, today);
  const parts = [dayWord(last.day, today), summaryTitle(last)];
  if (record?.day === last.day) parts.push('рекорд');
  else if (ago === 0 && last.sets_total > 0) {
    const word = plural(last.sets_total, 'подхода', 'подходов', 'подходов');
    parts.push(`${last.sets_done} из ${last.sets_total} ${word}`);
  }
  const text = parts.join(' · ');
  return { text: ago >= 7 ? `${text} —${NBSP}${daysWord(ago)} назад` : text, muted: false };
}

/** What comes next; strong where the coach has something to do. */
export function nextLine(row: CoachAthleteRow, today: string): { text: string; strong: boolean } {
  const { next } = row;
  if (!next) return { text: 'Ничего не назначено', strong: true };
  const title = summaryTitle(next);
  const day = dayWord(next.day, today);
  if (next.status === 'in_progress') {
    // Without a signal the row may be days old.
    const isNow = daysFrom(next.day, today) < 2;
    const text = isNow ? `Сейчас · ${title} · идёт` : `${day} · ${title} · не завершена`;
    return { text, strong: false };
  }
  if (withoutPlan(row)) return { text: `Ничего до ${lowerFirst(day)}`, strong: true };
  return { text: [day, title, planAuthor(row)].join(' · '), strong: false };
}

function planAuthor({ next, gender }: CoachAthleteRow): string {
  if (next?.assigned_by_me) return 'от вас';
  if (next?.assigned) return 'от тренера';
  return gender === 'female' ? 'сама' : 'сам';
}

export function weekOf(row: CoachAthleteRow): { done: number; goal: number; label: string } {
  const done = row.week_done ?? 0;
  const goal = row.week_goal ?? DEFAULT_WEEK_GOAL;
  return { done, goal, label: `${done} из ${goal}` };
}

/** The row with what this coach has planned and the server has not heard of. */
export function withPendingPlans(
  row: CoachAthleteRow,
  coachQueue: readonly OutboxEntry[],
  today: string,
): CoachAthleteRow {
  let { next, planned_soon } = row;
  for (const entry of coachQueue) {
    const day = entry.scheduled_on;
    const counts =
      entry.profile_id === row.profile_id &&
      entry.status === 'planned' &&
      entry.queued?.coachAction !== 'note' &&
      !entry.queued?.syncFailure?.parked;
    if (!counts || !day || day < today) continue;
    const ahead = daysFrom(today, day);
    if (ahead < SOON_DAYS) planned_soon = true;
    const free =
      !next || (next.status !== 'in_progress' && (next.day > day || next.id === entry.id));
    if (ahead >= NEXT_DAYS || !free) continue;
    next = {
      id: entry.id,
      day,
      title: entry.title,
      computed_title: null,
      status: 'planned',
      assigned: true,
      assigned_by_me: true,
    };
  }
  if (next === row.next && planned_soon === row.planned_soon) return row;
  return { ...row, next, planned_soon };
}

export const nameCollator = new Intl.Collator('ru');

/** Who needs attention first, then who trained last. */
export function sortAthletes(rows: readonly CoachAthleteRow[]): CoachAthleteRow[] {
  const calm = (row: CoachAthleteRow) => Number(flagsFor(row).length === 0);
  const keyed = rows.map(row => ({ row, calm: calm(row), last: row.last?.day ?? '' }));
  keyed.sort(
    (a, b) =>
      a.calm - b.calm ||
      Number(b.last > a.last) - Number(b.last < a.last) ||
      nameCollator.compare(a.row.display_name, b.row.display_name),
  );
  return keyed.map(({ row }) => row);
}
