/*
 * Selects the workouts still to come from the history and pairs each with its day.
 */
import { dayKey } from '@/foundation/language/days';
import type { WorkoutListItem } from '@/records/workoutRecords';

interface PlanAhead {
  day: string;
  workout: WorkoutListItem;
}

/** Planned for today or later, soonest first. */
export function plansAhead(
  history: readonly WorkoutListItem[],
  today = dayKey(new Date()),
): PlanAhead[] {
  return history
    .flatMap(workout => {
      // Cutting off the time lets a workout scheduled for earlier today still count.
      const day = workout.scheduled_on?.slice(0, 10) ?? '';
      return workout.status === 'planned' && day >= today ? { day, workout } : [];
    })
    .sort((a, b) => a.day.localeCompare(b.day));
}
