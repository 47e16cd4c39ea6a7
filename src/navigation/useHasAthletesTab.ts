import { useWorkout } from '@/engine/useWorkout';
import { useIsCoach } from '@/session/useDiaries';

/** The section of athletes is there. After the last one has left, it may still tell what was never sent to him. */
export function useHasAthletesTab(): boolean {
  const hasUnsent = useWorkout(store => store.coachQueue.length > 0);
  return useIsCoach() || hasUnsent;
}
