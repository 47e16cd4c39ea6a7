import type { ReactNode } from 'react';

import { FirstTimeLine } from '@/active-workout/FirstTimeLine';
import { isWarmup } from '@/engine/localWorkout';
import type { ExerciseView, LocalWorkout, WorkoutTotals } from '@/engine/workoutTypes';
import type { ToastHandle } from '@/foundation/useToast';
import { useHint } from '@/hints/useHint';
import type { HintAnchors } from '@/workout-ui/setColumns';

interface HintInputs {
  workout: LocalWorkout;
  current: ExerciseView | undefined;
  totals: WorkoutTotals;
  planned: number;
  restTimerOn: boolean;
  canEdit: boolean;
  /** A sheet is open or something is dragged. */
  blocked: boolean;
  toast: ToastHandle;
}

export interface WorkoutHints {
  /** Under the top bar. */
  top: ReactNode;
  /** Over the current card. */
  card: ReactNode;
  /** Over the sets of the current card; none when there is nothing to say, so that the card need not be drawn again. */
  sets: ((anchors: HintAnchors) => ReactNode) | undefined;
  done: (hint: string) => void;
}

export function useWorkoutHints(inputs: HintInputs): WorkoutHints {
  const { workout, current, totals, planned, restTimerOn, canEdit, blocked, toast } = inputs;
  const hint = useHint(
    canEdit
      ? {
          screen: 'workout',
          sets: planned,
          checked: totals.sets,
          restTimerOn,
          exercises: workout.exercises.length,
          weightKnown: knowsWeight(workout),
        }
      : null,
    { blocked, toast, keepsPlace: true },
  );
  const { own, doneWorkouts, experienced } = hint.account;
  const isFirst = canEdit && own && doneWorkouts === 0 && !experienced;
  const reps = isFirst && current ? repsWithoutWeight(current) : null;
  const pointsAtSets = hint.key === 'workout.values' || hint.key === 'workout.check';

  return {
    top:
      hint.plate('workout.rest', { edge: 'top', at: -141 }) ??
      hint.plate('workout.finish', { edge: 'top', at: -57 }),
    card: hint.plate('workout.superset', { edge: 'bottom', at: -30 }),
    sets:
      pointsAtSets || reps !== null
        ? ({ weight, check }) =>
            hint.plate('workout.values', { edge: 'bottom', at: weight }) ??
            hint.plate('workout.check', { edge: 'bottom', at: check }) ??
            (reps === null ? null : <FirstTimeLine reps={reps} at={weight} />)
        : undefined,
    done: hint.target,
  };
}

function knowsWeight({ exercises: [first] }: LocalWorkout): boolean {
  const set = first?.sets.find(other => !isWarmup(other));
  return (set?.actual_weight_kg ?? set?.target_weight_kg ?? null) !== null;
}

/** Of an exercise that nobody has begun: how often its unknown weight is to be lifted. */
function repsWithoutWeight({ exercise, rows }: ExerciseView): number | null {
  const set = rows[0]?.set;
  const begun = rows.some(row => row.done);
  if (exercise?.kind !== 'weight_reps' || begun || !set || set.actual_weight_kg != null) {
    return null;
  }
  return set.actual_reps ?? set.target_reps_max ?? set.target_reps_min ?? 10;
}
