import { useCallback, useState } from 'react';

import { useStore } from '@/foundation/store/useStore';
import { useRefreshOnFocus } from '@/session/useRefreshOnFocus';
import { useVandelorix } from '@/session/useVandelorix';
import { activeProgramStore } from '@/sets/programs/activeProgramStore';

interface ActiveProgram {
  /** Null when no program is followed, and while that is unknown. */
  programId: string | null;
  /** False while the phone doesn't know yet which program is followed. */
  known: boolean;
  /** Null leaves the program; the place in it is kept. */
  setProgram: (programId: string | null) => void;
}

/** The program that the selected diary follows. */
export function useActiveProgram(): ActiveProgram {
  const diaryId = useVandelorix(session => session.selectedProfile?.id) ?? '';
  const programId = useStore(activeProgramStore.store, all => all[diaryId]?.shown.program ?? null);
  const isTold = useStore(activeProgramStore.store, all => diaryId in all);
  const [unanswered, setUnanswered] = useState('');

  const load = useCallback(async () => {
    if (!diaryId) return;
    await activeProgramStore.load(diaryId);
    if (!(diaryId in activeProgramStore.store.get())) setUnanswered(diaryId);
  }, [diaryId]);
  useRefreshOnFocus(load);

  const setProgram = useCallback(
    (program: string | null) => {
      if (diaryId) activeProgramStore.change(diaryId, '', program);
    },
    [diaryId],
  );
  return { programId, known: isTold || unanswered === diaryId, setProgram };
}
