import { type ReactNode, useDeferredValue } from 'react';
import { useWindowDimensions, View } from 'react-native';

import { UnitCard } from '@/active-workout/running/UnitCard';
import type { RunningStore, RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useFacts } from '@/foundation/store/useFacts';
import { unitIndexOf, unitMembers } from '@/training-data/workout/supersets';

interface GrowingCardsProps {
  running: RunningStore;
  /** Stands below the cards. */
  children: ReactNode;
}

/**
 * The cards of a workout. At first only those down to the current one are drawn, because nobody
 * waits for what is below it.
 */
export function GrowingCards({ running, children }: GrowingCardsProps) {
  const { cards, seen } = useFacts(running, cardsOf);
  const { height } = useWindowDimensions();
  const isWhole = useDeferredValue(true, false);
  const drawn = cards.slice(0, isWhole ? undefined : seen);
  return (
    <>
      {drawn.map(id => (
        <UnitCard key={id} cardId={id} running={running} />
      ))}
      {/* Empty room, so that the current card can stand at the top already. */}
      {drawn.length < cards.length ? <View style={{ height }} /> : children}
    </>
  );
}

function cardsOf({ units, shown }: RunningWorkout) {
  return {
    cards: units.map(unit => unitMembers(unit)[0]?.id ?? ''),
    seen: shown ? unitIndexOf(units, shown.local.id) + 1 : units.length,
  };
}
