import { startOfDay } from '@/foundation/language/days';

import type { Database } from '../base/database';

/** A diary whose clock can be set: what is stored looks as if it had been stored then. */
export interface PastDatabase extends Database {
  travelTo: (time: Date) => void;
  present: Date;
}

export function pastDatabase(db: Database): PastDatabase {
  const present = db.now();
  let time = present;
  return { ...db, present, now: () => time, travelTo: to => void (time = to) };
}

export function daysAgo({ present }: PastDatabase, days: number, hour = 18, minute = 30): Date {
  const day = startOfDay(present);
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() - days, hour, minute);
}
