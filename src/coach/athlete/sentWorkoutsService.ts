import type { Store } from '@/foundation/store/store';
import type { WorkoutStore } from '@/records/workoutTypes';

const TIMEOUT_MS = 5000;

/**
 * Resolves once the phone's workouts have been sent, such as one that was ended just now; without a
 * signal, nearly at once.
 */
export function waitForUploads(store: Store<WorkoutStore>): Promise<void> {
  return new Promise(resolve => {
    const look = () => {
      const { pendingUploads, syncState } = store.get();
      if (pendingUploads === 0 || syncState === 'offline') end();
    };
    const stopListening = store.subscribe(look);
    const timer = setTimeout(end, TIMEOUT_MS);
    function end() {
      stopListening();
      clearTimeout(timer);
      resolve();
    }
    look();
  });
}
