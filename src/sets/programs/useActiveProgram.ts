import { useCallback, useEffect } from 'react';

import { useStore } from '@/foundation/store/useStore';
import { useVandelorix } from '@/session/useVandelorix';
import { activeProgramStore } from '@/sets/programs/activeProgramStore';

interface ActiveProgram {
  /** Null while it is unknown, too. */
  programId: string | null;
  /** Null leaves the program; the place in it is kept. */
  setProgram: (programId: string | null) => void;
}

/** The program that the selected diary follows. */
export function useActiveProgram(): ActiveProgram {
  const diaryId = useVandelorix(session => session.selectedProfile?.id) ?? '';
  const programId = useStore(activeProgramStore.store, all => all[diaryId]?.shown ?? null);

  useEffect(() => {
    if (diaryId) void activeProgramStore.load(diaryId);
  }, [diaryId]);

  const setProgram = useCallback(
    (program: string | null) => {
      if (diaryId) activeProgramStore.change(diaryId, '', program);
    },
    [diaryId],
  );
  return { programId, setProgram };
}
