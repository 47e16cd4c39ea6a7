import { useMemo, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { libraryRows } from '@/sets/library/libraryRows';
import { firstSelection } from '@/sets/library/librarySelection';
import { coachSets, goalLibrary, ownSets, programCards } from '@/sets/library/setLibrary';
import { useActiveProgram } from '@/sets/programs/useActiveProgram';
import { useSetCards } from '@/sets/useSetCards';
import type { SetsData } from '@/sets/useSetsData';

/** The library as its filters leave it. */
export function useLibraryContent(data: SetsData) {
  const { fitLabel, goalOrder } = data;
  const history = useWorkout(store => store.history);
  const isListed = useWorkout(store => store.templates !== null);
  const { programId } = useActiveProgram();
  const cards = useSetCards(data);
  const [split, setSplit] = useState('all');
  const [fitOnly, setFitOnly] = useState(true);
  const [othersOpen, setOthersOpen] = useState(false);

  const programs = useMemo(
    () => programCards(cards, history, programId),
    [cards, history, programId],
  );
  const personal = useMemo(() => ({ own: ownSets(cards), coach: coachSets(cards) }), [cards]);
  const library = useMemo(
    () => goalLibrary(cards, split, fitOnly && fitLabel !== null, goalOrder),
    [cards, split, fitOnly, fitLabel, goalOrder],
  );
  const rows = useMemo(
    () => libraryRows({ isListed, ...personal, programs, library, othersOpen }),
    [isListed, personal, programs, library, othersOpen],
  );
  return {
    cards,
    rows,
    /** What a wide screen shows first. */
    first: useMemo(
      () => firstSelection({ ...personal, programs, library }),
      [personal, programs, library],
    ),
    filters: useMemo(
      () => ({ fitLabel, fitOnly, onFitOnly: setFitOnly, split, onSplit: setSplit, library }),
      [fitLabel, fitOnly, split, library],
    ),
    toggleOthers: setOthersOpen,
  };
}

export type LibraryContent = ReturnType<typeof useLibraryContent>;
