import { useNavigation } from 'expo-router';
import { useContext, useRef } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { messageOf } from '@/foundation/store/failures';
import { hasForeignExercises, ensureExercises } from '@/sets/foreignExercises';
import type { TemplateEntry } from '@/training-data/library/templateResolution';

type Entries = readonly TemplateEntry[];

/**
 * Gives a function that calls `act` once the open diary has the exercises of all entries, nearly always
 * at once. If one can't be created, `tell` gets the reason and `act` isn't called.
 */
export function useEnsureExercises(tell: (failure: string) => void) {
  const store = useContext(WorkoutContext);
  const navigation = useNavigation();
  const isWaiting = useRef(false);
  return (entries: Entries, act: (entries: Entries) => void) => {
    if (!store || !hasForeignExercises(entries)) return act(entries);
    if (isWaiting.current) return;
    isWaiting.current = true;
    const { diary } = store.get();
    // Whoever has left the screen or the diary meanwhile isn't called back.
    const isAwaited = () => navigation.isFocused() && store.get().diary === diary;
    tell('');
    void ensureExercises(entries, store.get)
      .then(
        found => isAwaited() && act(found),
        (failure: unknown) => isAwaited() && tell(messageOf(failure)),
      )
      .finally(() => {
        isWaiting.current = false;
      });
  };
}
