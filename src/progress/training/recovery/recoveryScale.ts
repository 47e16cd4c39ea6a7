import { addDays, weekdayOf } from '@/foundation/language/days';
import type { RecoveryRow } from '@/training-data/recovery';

/** Days around today that the bars show. */
const SCALE = { back: 5, ahead: 7 } as const;

const COLUMNS = SCALE.back + 1 + SCALE.ahead;
/** Half a day's column, as a share of the scale. */
export const HALF_DAY = 0.5 / COLUMNS;

/** The middle of a day's column as a share of the scale; today is 0, the past is negative. */
export const dayX = (day: number): number => (day + SCALE.back + 0.5) / COLUMNS;

export type RecoveryBarLayout = ReturnType<typeof barLayout>;

/** Every place is a share of the bar's width. */
export function barLayout({ left, sessions }: RecoveryRow) {
  const oldest = Math.max(0, ...sessions);
  const later = sessions.filter(ago => ago !== oldest && ago <= SCALE.back);
  const beyond = left > SCALE.ahead;
  return {
    start: dayX(Math.max(-SCALE.back - 0.5, -oldest - 0.35)),
    today: dayX(0),
    end: dayX(Math.min(left, SCALE.ahead + 0.5)),
    /** Where later workouts have prolonged the rest. */
    notches: later.map(ago => dayX(-ago) - HALF_DAY),
    /** The day on which the muscle is ready, while it lies on the scale. */
    ready: beyond ? null : dayX(left),
    beyond,
  };
}

export function scaleDays(now = new Date()) {
  return Array.from({ length: COLUMNS }, (_, index) => {
    const day = index - SCALE.back;
    const label = weekdayOf(addDays(now, day)).toLowerCase();
    return { label, today: day === 0, past: day < 0 };
  });
}
