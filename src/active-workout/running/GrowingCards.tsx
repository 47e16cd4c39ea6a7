import { useDeferredValue } from 'react';

import { UnitCard } from '@/active-workout/running/UnitCard';
import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { unitIndexOf, unitMembers } from '@/training-data/workout/supersets';

/** Folded cards that fill a phone below the card in work, so that it can stand at the top. */
const BELOW = 4;

/** The cards of a workout, at first only as far down as somebody sees who has just opened it. */
export function GrowingCards({ running }: { running: RunningWorkout }) {
  const { units, shown } = running;
  const isWhole = useDeferredValue(true, false);
  const end = isWhole || !shown ? units.length : unitIndexOf(units, shown.local.id) + 1 + BELOW;
  return units
    .slice(0, end)
    .map(unit => <UnitCard key={unitMembers(unit)[0]?.id} unit={unit} running={running} />);
}
