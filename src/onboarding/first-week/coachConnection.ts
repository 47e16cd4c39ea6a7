import { dayKey, addDays } from '@/foundation/language/days';
import type { WorkoutListItem } from '@/records/workoutRecords';

/** Unknown while the server has not answered, invited until there is an account. */
export type CoachConnection = 'connected' | 'invited' | 'none' | 'unknown';

interface Known {
  signedIn: boolean;
  invite: string;
  /** Null until the server has answered. */
  coaches: readonly unknown[] | null;
  plans: readonly unknown[];
}

export function coachConnection({ signedIn, invite, coaches, plans }: Known): CoachConnection {
  if (!signedIn) return invite ? 'invited' : 'none';
  // A plan outlives the coach who made it.
  if (coaches) return coaches.length > 0 ? 'connected' : 'none';
  return plans.length > 0 ? 'connected' : 'unknown';
}

/** What a coach has planned from today on for seven days, soonest first. */
export function coachPlans(history: readonly WorkoutListItem[], today = new Date()) {
  const [from, to] = [dayKey(today), dayKey(addDays(today, 6))];
  return history
    .flatMap(({ id, status, assigned_by_user_id, scheduled_on }) => {
      const day = scheduled_on?.slice(0, 10) ?? '';
      const isMeant = status === 'planned' && assigned_by_user_id && day >= from && day <= to;
      return isMeant ? { id, day } : [];
    })
    .sort((a, b) => a.day.localeCompare(b.day));
}

export type CoachPlan = ReturnType<typeof coachPlans>[number];

/** The first letters of the first two words. */
export function coachInitials(name: string): string {
  const letters = name.split(/\s+/).flatMap(word => Array.from(word)[0] ?? []);
  return letters.slice(0, 2).join('').toUpperCase() || 'Т';
}
