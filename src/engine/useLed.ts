import type { LedWorkout } from '@/engine/coachLead';
import { ledWorkoutStore } from '@/engine/ledWorkoutStore';
import { useStore } from '@/foundation/store/useStore';

export function useLed(): LedWorkout | null {
  return useStore(ledWorkoutStore.store, state => state.led);
}

/** A workout that was led here and that somebody else has finished. */
export function useEndedLedId(): string | null {
  return useStore(ledWorkoutStore.store, state => state.ended);
}

/** Whether the user is to be asked about the led workout. */
export function useLedAsk(): boolean {
  return useStore(ledWorkoutStore.store, state => state.asked);
}
