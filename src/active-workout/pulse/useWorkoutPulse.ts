import { useEffect, useState } from 'react';

import { traceWithDefaults } from '@/active-workout/pulse/pulseTimes';
import { getPulseWorkoutsWorkoutIdPulseGet } from '@/api/operations';
import { localPulse, watchPulse } from '@/engine/watch/pulseTraceStore';
import type { PulseUpload } from '@/records/operationTypes';
import type { LocalWorkout } from '@/records/workoutTypes';

interface HeldTrace {
  id: string;
  profile: string;
  /** Null: neither the phone nor the server has any. */
  trace: PulseUpload | null;
}

/**
 * The heart rate of a workout, from the phone or the server: whoever has more of it. Undefined while
 * one of them may still answer.
 */
export function useWorkoutPulse(
  workout: Pick<LocalWorkout, 'id' | 'profile_id'> | null | undefined,
): PulseUpload | null | undefined {
  const id = workout?.id;
  const profile = workout?.profile_id;
  const [held, setHeld] = useState<HeldTrace | null>(null);

  useEffect(() => {
    if (!id || !profile) return undefined;
    let current = true;
    const isOurs = (known: HeldTrace | null) => known?.id === id && known.profile === profile;
    const take = (answer: Partial<PulseUpload> | null | undefined) => {
      const trace = traceWithDefaults(answer);
      if (!current || trace.samples.length === 0) return;
      setHeld(known => {
        const samples = isOurs(known) ? known?.trace?.samples : null;
        return samples && samples.length > trace.samples.length ? known : { id, profile, trace };
      });
    };
    const ignore = () => undefined; // The other source may still answer; without both there is no panel.
    const readPhone = () => localPulse(profile, id).then(take).catch(ignore);
    const askServer = () => getPulseWorkoutsWorkoutIdPulseGet(id).then(take).catch(ignore);

    const stop = watchPulse(profile, id, () => void readPhone());
    void Promise.all([readPhone(), askServer()]).then(() => {
      if (current) setHeld(known => (isOurs(known) ? known : { id, profile, trace: null }));
    });
    return () => {
      current = false;
      stop();
    };
  }, [id, profile]);

  return held && held.id === id && held.profile === profile ? held.trace : undefined;
}
