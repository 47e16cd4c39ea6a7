import { useCallback, useMemo } from 'react';

import { NBSP, withUnit } from '@/foundation/language/russian';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { setCard } from '@/sets/library/setLibrary';
import {
  findProgram,
  programFocus,
  programOfWorkout,
  programOverline,
  programPlace,
  type WorkoutHistoryRow,
  programsOf,
  suggestProgramWorkout,
} from '@/sets/programs/programs';
import { useActiveProgram } from '@/sets/programs/useActiveProgram';
import { usePlanSet, useTemplateActionError } from '@/sets/useSetActions';
import { useSetsData } from '@/sets/useSetsData';

/** The next workout of the active program, offered for a day. */
export interface ProgramOffer {
  overline: string;
  title: string;
  meta: string;
  /** Plans it; false when that failed, and then `error` says why. */
  place: () => boolean;
  /** The page of the whole program, to choose another workout of it. */
  other: `/set-preview?program=${string}`;
}

/** The active program as the calendar needs it. */
export function useProgramDay(history: readonly WorkoutHistoryRow[] | undefined, todayKey: string) {
  const { templates, bySlug, fit, oneRms } = useSetsData();
  const { programId } = useActiveProgram();
  const planSet = usePlanSet();
  const [error, setError] = useTemplateActionError();

  const program = useMemo(
    () => findProgram(programId, programsOf(templates)),
    [programId, templates],
  );
  /** The program's name for a workout that belongs to it. */
  const tagOf = useCallback(
    (row: WorkoutListItem) => programOfWorkout(row, program)?.name ?? null,
    [program],
  );

  function offerFor(day: string): ProgramOffer | null {
    if (!program || !history) return null;
    const template = suggestProgramWorkout(program, history, day, todayKey)?.template;
    if (!template) return null;
    const { entries, minutes } = setCard(template, bySlug, fit, oneRms);
    const { round } = programPlace(program, history);
    const time = minutes > 0 && `~${withUnit(minutes, 'мин')}`;
    return {
      overline: `${programOverline(program.name, round)}${NBSP}·${NBSP}СЛЕДУЮЩАЯ`,
      title: template.name,
      meta: [programFocus(template), time].filter(Boolean).join(' · '),
      place() {
        const failure = planSet(entries, template, day);
        setError(failure);
        return failure === '';
      },
      other: `/set-preview?program=${program.id}&from=plan&date=${day}`,
    };
  }

  /** `error` tells why the last `place` failed, or is an empty text. */
  return { program, tagOf, offerFor, error };
}
