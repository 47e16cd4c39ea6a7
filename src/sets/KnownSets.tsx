import type { ReactNode } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { useCalmStart } from '@/foundation/useCalmStart';
import { useActiveProgram } from '@/sets/programs/useActiveProgram';
import type { SetsData } from '@/sets/useSetsData';
import { Awaited } from '@/workout-ui/Awaited';

/** For what would move the lists when it comes; only the first opening on a phone has to wait for it. */
const PATIENCE_MS = 3000;

interface KnownSetsProps {
  data: Pick<SetsData, 'loading'>;
  children: ReactNode;
}

/** Shows sets or exercises once the phone has told which ones the diary has. */
export function KnownSets(props: KnownSetsProps) {
  const isKnown = useWorkout(store => store.ready && store.catalog !== undefined);
  return isKnown ? <CalmSets {...props} /> : <Awaited page list="catalog" />;
}

function CalmSets({ data, children }: KnownSetsProps) {
  const isComing = useWorkout(
    ({ templates, history, absences }) =>
      (!templates && absences.templates === 'loading') ||
      (!history && absences.history === 'loading'),
  );
  const { known } = useActiveProgram();
  const isCalm = useCalmStart(data.loading || isComing || !known, PATIENCE_MS);
  return isCalm ? children : <Awaited page list="catalog" />;
}
