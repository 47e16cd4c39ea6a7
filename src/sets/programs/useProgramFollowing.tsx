import { useState } from 'react';

import { ignoreSecondTap, SLOW_SECOND_TAP_MS } from '@/foundation/touchPauseStore';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { findProgram, type Program, programPlace, programsOf } from '@/sets/programs/programs';
import { SwitchConfirm } from '@/sets/programs/SwitchConfirm';
import { useActiveProgram } from '@/sets/programs/useActiveProgram';
import { useHistoryWithRunning } from '@/sets/programs/useHistoryWithRunning';
import type { SetsData } from '@/sets/useSetsData';

/** Whether the diary follows the program, where it stands in it, and the ways to change that. */
export function useProgramFollowing(program: Program, { templates }: SetsData) {
  const history = useHistoryWithRunning();
  const { programId, known, setProgram } = useActiveProgram();
  const isMine = programId === program.id;
  const other = isMine ? null : findProgram(programId, programsOf(templates));
  const place = history && programPlace(program, history);
  /** The buttons below the list change, and its rows come to lie under the finger. */
  const choose = (id: string | null) => {
    ignoreSecondTap(SLOW_SECOND_TAP_MS);
    setProgram(id);
  };

  /** The program that this one would replace; set while the user is asked whether it shall. */
  const [replaced, setReplaced] = useState<Program | null>(null);
  const { content: old } = useLastContent(replaced);
  const oldNext = old && history && old.workouts[programPlace(old, history).nextIndex];

  return {
    isMine,
    /** False while the phone doesn't know yet which program is followed. */
    known,
    /** Absent until the history is known. */
    place,
    /** Asks first if another program is followed. */
    follow: () => (other ? setReplaced(other) : choose(program.id)),
    leave: () => choose(null),
    /** The sheet that asks. */
    question: (
      <SwitchConfirm
        visible={replaced !== null}
        current={old?.name ?? ''}
        currentNext={oldNext?.name ?? null}
        next={program.name}
        nextPosition={place?.nextPosition}
        onCancel={() => setReplaced(null)}
        onConfirm={() => {
          setReplaced(null);
          choose(program.id);
        }}
      />
    ),
  };
}
