import { useMemo, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { firstSelection, libraryRows } from '@/sets/library/libraryRows';
import { coachSets, goalLibrary, ownSets, programCards } from '@/sets/library/setLibrary';
import { useActiveProgram } from '@/sets/programs/useActiveProgram';
import { useHistoryWithRunning } from '@/sets/programs/useHistoryWithRunning';
import { useSetCards } from '@/sets/useSetCards';
import type { SetsData } from '@/sets/useSetsData';

/** The library as its filters leave it. */
export function useLibraryContent(data: SetsData) {
  const { fitLabel, goalOrder } = data;
  const history = useHistoryWithRunning();
  const isListed = useWorkout(store => store.templates !== null);
  const { programId } = useActiveProgram();
  const cards = useSetCards(data);
  const [split, onSplit] = useState('all');
  const [fitOnly, onFitOnly] = useState(true);
  const [othersOpen, onOthersOpen] = useState(false);

  const personal = useMemo(
    () => ({
      coach: coachSets(cards),
      own: ownSets(cards),
      programs: programCards(cards, history, programId),
    }),
    [cards, history, programId],
  );
  const lists = useMemo(() => {
    const library = goalLibrary(cards, split, fitOnly && fitLabel !== null, goalOrder);
    return { ...personal, library };
  }, [personal, cards, split, fitOnly, fitLabel, goalOrder]);
  const { library } = lists;
  return {
    cards,
    rows: useMemo(
      () => libraryRows(lists, { isListed, othersOpen }),
      [lists, isListed, othersOpen],
    ),
    /** What a wide screen shows first. */
    first: firstSelection(lists),
    filters: useMemo(
      () => ({ fitLabel, fitOnly, onFitOnly, split, onSplit, library }),
      [fitLabel, fitOnly, split, library],
    ),
    onOthersOpen,
  };
}

export type LibraryContent = ReturnType<typeof useLibraryContent>;
