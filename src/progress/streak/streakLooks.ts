import { addDays, weekStart } from '@/foundation/language/days';
import type { AppSettings } from '@/foundation/settings/appSettings';
import type { StreakModel, StreakWeek } from '@/training-data/weekStreak';

type StreakLook = AppSettings['streakLook'];

export const STREAK_LOOKS: readonly { id: StreakLook; label: string }[] = [
  { id: 'rings', label: 'Кольца' },
  { id: 'bars', label: 'Штанги' },
];

export function streakLookLabel(look: string): string {
  return STREAK_LOOKS.find(({ id }) => id === look)?.label ?? 'Кольца';
}

export const PREVIEW_WEEKS = 5;

/** The diary's own last weeks, or made-up ones while there is nothing to see in them. */
export function previewWeeks({ weeks, goal }: StreakModel, now = new Date()): StreakWeek[] {
  const last = weeks.slice(-PREVIEW_WEEKS);
  return last.some(week => week.done > 0) ? last : sampleWeeks(goal, now);
}

/** A met week, one beyond its goal, one that ended the run, a met one, and the current one short by one. */
export function sampleWeeks(goal: number, now = new Date()): StreakWeek[] {
  const monday = weekStart(now);
  const counts = [goal, goal + 1, Math.max(0, goal - 2), goal, Math.max(1, goal - 1)];
  return counts.map((done, index) => {
    const current = index === counts.length - 1;
    const counted = done >= goal;
    return {
      index,
      start: addDays(monday, 7 * (index + 1 - counts.length)),
      goal,
      days: [],
      done,
      frozen: false,
      current,
      counted,
      inProgress: current && !counted,
      ...(index === 2 && { broke: 2 }),
    };
  });
}
