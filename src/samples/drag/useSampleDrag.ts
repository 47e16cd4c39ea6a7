/*
 * Keeps a sample workout in state and applies to it the drops that useReorder reports. Views and
 * units are derived from the workout, and items from both, so setting the workout is enough to
 * refresh them all. Each drop is also appended to drops as JSON, which leaves the latest at the
 * end.
 */
import { useMemo, useState } from 'react';

import { reorderItems } from '@/active-workout/drag/dropGeometry';
import { useReorder } from '@/active-workout/drag/useReorder';
import type { LocalWorkout } from '@/records/workoutTypes';
import { runningWorkout, sampleCatalog, supersetWorkout } from '@/samples/cards/sampleWorkouts';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { firstOpenSet } from '@/training-data/workout/localWorkout';
import {
  canDropJoin,
  canMoveToSuperset,
  joinSuperset,
  moveInSuperset,
  moveToSuperset,
  moveUnitTo,
  pullOutOfSuperset,
} from '@/training-data/workout/regroup';
import { supersetOf, workoutUnits } from '@/training-data/workout/supersets';
import type { ReorderDrop } from '@/workout-ui/lift/reorderTypes';

const { exercises } = runningWorkout;
/**
 * Places the superset's exercises after the first three of the running workout and follows them
 * with those at indices 3 to 6. The other fields are the running workout's own.
 */
const TWELVE: LocalWorkout = {
  ...runningWorkout,
  exercises: [...exercises.slice(0, 3), ...supersetWorkout.exercises, ...exercises.slice(3, 7)],
};

/** A workout of twelve exercises that takes every drop. */
export function useSampleDrag() {
  const [workout, setWorkout] = useState(TWELVE);
  const [drops, setDrops] = useState<string[]>([]);
  const views = useMemo(() => {
    const active = firstOpenSet(workout)?.set.id;
    return workout.exercises.map(entry =>
      exerciseView(entry, sampleCatalog.get(entry.exercise_id), null, active),
    );
  }, [workout]);
  const units = useMemo(() => workoutUnits(workout), [workout]);
  const items = useMemo(() => reorderItems(units, views), [units, views]);

  const reorder = useReorder({
    items,
    enabled: true,
    canPull: true,
    // The rule depends on the dragged entry: one already in a superset is tested as a move to
    // another, a lone one as a join.
    canJoin: (key, target) =>
      (supersetOf(workout, key) ? canMoveToSuperset : canDropJoin)(workout, key, target),
    onDrop(drop) {
      setWorkout(dropped(workout, drop));
      setDrops(before => [...before, JSON.stringify(drop)]);
    },
  });
  return { workout, units, views, items, reorder, drops };
}

/**
 * Mind the argument order: joinSuperset takes the target before the dragged key, moveToSuperset
 * the key first. There is no default case, so under strict null checks a new kind of drop fails to
 * compile until it is handled.
 */
function dropped(workout: LocalWorkout, drop: ReorderDrop): LocalWorkout {
  const { key } = drop;
  switch (drop.kind) {
    case 'move':
      return moveUnitTo(workout, key, drop.to);
    case 'member':
      return moveInSuperset(workout, key, drop.to);
    case 'pull':
      return pullOutOfSuperset(workout, key, drop.to);
    case 'join':
      return joinSuperset(workout, drop.onto, key, drop.place);
    case 'transfer':
      return moveToSuperset(workout, key, drop.onto, drop.place);
  }
}
