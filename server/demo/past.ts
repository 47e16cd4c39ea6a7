import { daysSinceMonday, startOfDay } from '@/foundation/language/days';

import type { Database } from '../base/database';

/** A diary whose clock can be set back: what is stored looks as if it had been stored then. */
export interface PastDatabase extends Database {
  travelTo: (time: Date) => void;
  present: Date;
}

export function pastDatabase(db: Database): PastDatabase {
  const present = db.now();
  let time = present;
  const travelTo = (to: Date) => void (time = to < present ? to : present);
  return { ...db, present, now: () => time, travelTo };
}

export function daysAgo({ present }: PastDatabase, days: number, hour = 18, minute = 30): Date {
  const day = startOfDay(present);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() - days, hour, minute);
}

/** The morning of a week's Monday, or now if that is still to come. */
export function mondayMorning(past: PastDatabase, weeksAgo: number): Date {
  const morning = daysAgo(past, daysSinceMonday(past.present) + 7 * weeksAgo, 7, 15);
  return morning < past.present ? morning : past.present;
}
