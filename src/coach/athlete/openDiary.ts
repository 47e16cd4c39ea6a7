import { stackReady } from '@/coach/frame/diaryScope';
import type { WorkoutState } from '@/records/workoutTypes';
import type { SessionState } from '@/session/sessionTypes';

/** The diary is selected, and the workouts in memory are its own: from then on it can be shown and changed. */
export function isDiaryOpen(
  id: string | undefined,
  { selectedProfile, loading }: Pick<SessionState, 'selectedProfile' | 'loading'>,
  { diary, ready }: Pick<WorkoutState, 'diary' | 'ready'>,
): boolean {
  return stackReady(id, selectedProfile, loading) && diary === id && ready;
}
