import { useFocusEffect, useRouter } from 'expo-router';
import { useCallback, useMemo, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { activeProgramCard, setCard } from '@/sets/library/setLibrary';
import { useActiveProgram } from '@/sets/programs/useActiveProgram';
import { useSetActions } from '@/sets/useSetActions';
import { useSetCards } from '@/sets/useSetCards';
import { useSetsData } from '@/sets/useSetsData';

/** The program that the diary follows, its next workout, and the ways from the home into it. */
export function useHomeProgram() {
  const router = useRouter();
  const data = useSetsData();
  const cards = useSetCards(data);
  const history = useWorkout(store => store.history);
  const { programId } = useActiveProgram();
  const { error, start } = useSetActions();
  const [starting, setStarting] = useState(false);
  useFocusEffect(useCallback(() => () => setStarting(false), []));
  const card = useMemo(
    () => activeProgramCard(cards, history, programId),
    [cards, history, programId],
  );
  return {
    card,
    /** Why the last start failed, or an empty text. */
    error,
    /** The home stays as it was until the workout's screen is there. */
    starting,
    next: card?.program.workouts[card.place.nextIndex] ?? null,
    startTemplate(template: WorkoutTemplate) {
      setStarting(true);
      const { entries } = setCard(template, data.bySlug, data.fit, data.oneRms);
      start(entries, template);
    },
    openProgramWorkout: ({ id }: WorkoutTemplate) =>
      router.navigate({ pathname: '/set-preview', params: { id, from: 'home' } }),
    openLibrary: () => router.navigate({ pathname: '/sets', params: { from: 'home' } }),
  };
}

export type HomeProgram = ReturnType<typeof useHomeProgram>;
