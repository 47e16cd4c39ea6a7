import type { ReactNode } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { Awaited } from '@/workout-ui/Awaited';

/** Shows sets once the phone has told which ones the diary has, and their exercises are known. */
export function KnownSets({ children }: { children: ReactNode }) {
  const isKnown = useWorkout(store => store.ready && store.catalog !== undefined);
  return isKnown ? children : <Awaited page list="catalog" />;
}
