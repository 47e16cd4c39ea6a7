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
  const [asked, setAsked] = useState('');

  const load = useCallback(() => {
    if (diaryId) void activeProgramStore.load(diaryId).then(() => setAsked(diaryId));
  }, [diaryId]);
  useRefreshOnFocus(load);

  const setProgram = useCallback(
    (program: string | null) => {
      if (diaryId) activeProgramStore.change(diaryId, '', program);
    },
    [diaryId],
  );
  return { programId, known: isTold || asked === diaryId, setProgram };
}
