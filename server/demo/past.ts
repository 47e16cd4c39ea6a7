import { startOfDay } from '@/foundation/language/days';

import type { Database } from '../base/database';

/** A diary whose clock can be set: what is stored looks as if it had been stored then. */
export interface PastDatabase extends Database {
  travelTo: (time: Date) => void;
}

export function pastOf(db: Database): PastDatabase {
  let time = db.now();
  return { ...db, now: () => time, travelTo: to => void (time = to) };
}

export function daysAgo(db: Database, days: number, hour = 18, minute = 30): Date {
  const day = startOfDay(db.now());
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() - days, hour, minute);
}
