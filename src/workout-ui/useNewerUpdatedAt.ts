import { useWorkout } from '@/engine/useWorkout';
import type { WorkoutDetail } from '@/records/workoutRecords';

/** Tells the version of the diary's list while a screen shows an older copy of the workout. */
export function useNewerUpdatedAt(
  shown: Pick<WorkoutDetail, 'id' | 'updated_at'> | null,
): string | undefined {
  return useWorkout(({ rows }) => {
    const listed = shown && rows.find(row => row.id === shown.id)?.updated_at;
    return listed && Date.parse(listed) > Date.parse(shown.updated_at) ? listed : undefined;
  });
}
