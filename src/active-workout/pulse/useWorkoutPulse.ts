import { useEffect, useState } from 'react';

import { wholeTrace } from '@/active-workout/pulse/pulseTimes';
import { getPulseWorkoutsWorkoutIdPulseGet } from '@/api/operations';
import { localPulse, watchPulse } from '@/engine/watch/pulseStore';
import type { PulseUpload } from '@/records/operationTypes';
import type { LocalWorkout } from '@/records/workoutTypes';

interface HeldTrace {
  id: string;
  profile: string;
  trace: PulseUpload;
}

/** The heart rate of a workout, from the phone or the server: whoever has more of it. */
export function useWorkoutPulse(
  workout: Pick<LocalWorkout, 'id' | 'profile_id'> | null | undefined,
): PulseUpload | null {
  const id = workout?.id;
  const profile = workout?.profile_id;
  const [held, setHeld] = useState<HeldTrace | null>(null);

  useEffect(() => {
    if (!id || !profile) return undefined;
    let current = true;
    const take = (answer: Partial<PulseUpload> | null | undefined) => {
      const trace = wholeTrace(answer);
      if (!current || trace.samples.length === 0) return;
      setHeld(known => {
        const same = known?.id === id && known.profile === profile;
        const longer = same && known.trace.samples.length > trace.samples.length;
        return longer ? known : { id, profile, trace };
      });
    };
    const ignore = () => undefined; // The other source may still answer; without both there is no panel.
    const readPhone = () => void localPulse(profile, id).then(take).catch(ignore);

    const stop = watchPulse(profile, id, readPhone);
    readPhone();
    getPulseWorkoutsWorkoutIdPulseGet(id).then(take).catch(ignore);
    return () => {
      current = false;
      stop();
    };
  }, [id, profile]);

  return held && held.id === id && held.profile === profile ? held.trace : null;
}
