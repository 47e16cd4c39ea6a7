import { sinceHeading } from '@/body/training/measurementTexts';
import { dayAfter } from '@/body/training/workoutWindow';
import { addDays, dateLong, dateShort, daysBetween, parseDay } from '@/foundation/language/days';
import { daysWord, typo, workoutsWord } from '@/foundation/language/russian';
import type { Measurement } from '@/records/accountRecords';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { workoutDate } from '@/training-data/weekStreak';

/** Without a measurement the card looks back so many days, with today. */
const WITHOUT_DAYS = 28;

export function sinceStart(last: Measurement | null, now = new Date()): number {
  return last ? dayAfter(last) : addDays(now, 1 - WITHOUT_DAYS).getTime();
}

interface SinceFacts {
  last: Measurement | null;
  lastAny: Measurement | null;
  bySegments: boolean;
  /** The workouts since then, newest first. */
  workouts: readonly WorkoutListItem[];
}

export function sinceTexts({ last, lastAny, bySegments, workouts }: SinceFacts, now = new Date()) {
  const { title, newer } = sinceHeading(last, lastAny, bySegments);
  const without = newer
    ? typo(
        `${dateShort(newer.measured_on)} — замер без сегментов. Для рук, корпуса и ног нужен InBody`,
      )
    : null;
  if (!last) {
    return {
      title,
      newer: without,
      note: daysWord(WITHOUT_DAYS),
      big: workoutsWord(workouts.length),
      line: typo(
        `за последние ${daysWord(WITHOUT_DAYS)} · мышцы и жир по группам появятся после замера InBody`,
      ),
    };
  }
  const newest = workouts[0];
  return {
    title,
    newer: without,
    note: `${dateShort(last.measured_on)} → сегодня`,
    big: agoText(Math.max(0, daysBetween(parseDay(last.measured_on), now))),
    line: typo(
      newest
        ? `${workoutsWord(workouts.length)} без замера · последняя ${dateLong(workoutDate(newest))}`
        : 'Тренировок после замера не было',
    ),
  };
}

function agoText(days: number): string {
  if (days === 0) return 'Сегодня';
  return days === 1 ? 'Вчера' : `${daysWord(days)} назад`;
}
