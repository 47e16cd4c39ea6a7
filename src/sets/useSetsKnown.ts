import { useWorkout } from '@/engine/useWorkout';
import { useVandelorix } from '@/session/useVandelorix';

/** Before the phone has told which templates the diary has, nobody can say that one is missing. */
export function useSetsKnown(): boolean {
  const isRead = useWorkout(store => store.ready);
  const comes = useVandelorix(
    ({ loading, selectedProfile }) => loading || selectedProfile !== null,
  );
  return isRead || !comes;
}
