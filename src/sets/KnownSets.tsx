import { type ReactNode, useEffect } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { useCalmStart } from '@/foundation/useCalmStart';
import { useActiveProgram } from '@/sets/programs/useActiveProgram';
import type { SetsData } from '@/sets/useSetsData';
import { Awaited } from '@/workout-ui/Awaited';

/** For what would move the lists when it comes; only the first opening on a phone has to wait for it. */
const PATIENCE_MS = 3000;

/** True once lists were shown before all had come: with a bad connection each page would wait as long again. */
let isImpatient = false;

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
  const isListComing = useWorkout(
    ({ templates, history, absences }) =>
      (!templates && absences.templates === 'loading') ||
      (!history && absences.history === 'loading'),
  );
  const { known } = useActiveProgram();
  const isComing = data.loading || isListComing || !known;
  const isCalm = useCalmStart(isComing && !isImpatient, PATIENCE_MS);
  useEffect(() => {
    if (isCalm && isComing) isImpatient = true;
  }, [isCalm, isComing]);
  return isCalm ? children : <Awaited page list="catalog" />;
}
