import type { LedWorkout } from '@/engine/coachLead';
import { ledWorkout } from '@/engine/ledWorkoutStore';
import { useStore } from '@/foundation/store/useStore';

export function useLed(): LedWorkout | null {
  return useStore(ledWorkout.store, state => state.led);
}

/** A workout that was led here and that somebody else has finished. */
export function useLedEnd(): string | null {
  return useStore(ledWorkout.store, state => state.ended);
}

/** Whether the user is to be asked about the led workout. */
export function useLedAsk(): boolean {
  return useStore(ledWorkout.store, state => state.asked);
}
