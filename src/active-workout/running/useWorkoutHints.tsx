import { type ReactNode, useCallback, useMemo } from 'react';

import { FirstTimeLine } from '@/active-workout/running/FirstTimeLine';
import type { CardFlow } from '@/active-workout/running/useCardFlow';
import { useTextScale } from '@/foundation/settings/useA11y';
import type { ToastHandle } from '@/foundation/toast/useToast';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { HintSpot } from '@/hints/FloatingHint';
import { useHint } from '@/hints/useHint';
import type { ExerciseView, LocalWorkout, WorkoutTotals } from '@/records/workoutTypes';
import { isWarmup } from '@/training-data/workout/localWorkout';
import type { HintAnchors } from '@/workout-ui/set/setColumns';

interface HintInputs {
  workout: LocalWorkout;
  flow: CardFlow;
  current: ExerciseView | undefined;
  totals: WorkoutTotals;
  planned: number;
  restTimerOn: boolean;
  canEdit: boolean;
  /** A sheet is open or something is dragged. */
  blocked: boolean;
  toast: ToastHandle;
  /** The screen shows the current exercise alone, even of a superset. */
  alone: boolean;
  /** The card stands beside the list, right below the top bar. */
  wide: boolean;
}

interface WorkoutHints {
  /** Under the top bar. */
  top: ReactNode;
  /** The card to which the next two belong. It may be no longer the current one. */
  cardId: string | null;
  /** Over the cards, or below the menu of the card in a wide window; in large letters over the buttons. */
  card: ReactNode;
  /** Over the sets of the card; the same function as long as it draws the same, so that the card need not be drawn again. */
  sets: ((anchors: HintAnchors) => ReactNode) | undefined;
  done: (hint: string) => void;
}

export function useWorkoutHints(inputs: HintInputs): WorkoutHints {
  const { workout, flow, current, totals, planned, restTimerOn, canEdit, blocked, toast } = inputs;
  const { alone, wide } = inputs;
  // The head of a card is often scrolled away in a short window, and a hint there with it.
  const short = useFoldLayout().height < ROOMY_HEIGHT && !wide;
  const apart = alone || short;
  const openCards = workout.exercises.map(({ id }) => id).filter(flow.isOpen);
  const { key, plate, target, beside } = useHint(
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
    {
      blocked,
      toast,
      scene: (alone ? [flow.currentId] : openCards).join(' '),
      beside: ({ own, doneWorkouts, experienced }) => {
        const isFirst = canEdit && own && doneWorkouts === 0 && !experienced;
        const reps = isFirst && current ? repsWithoutWeight(current) : null;
        return { reps, cardId: flow.currentCard };
      },
    },
  );
  const { reps = null, cardId = null } = beside ?? {};
  const hasSets = key === 'workout.values' || key === 'workout.check' || reps !== null;
  const sets = useCallback(
    ({ weight, check }: HintAnchors) => (
      <>
        {reps !== null && <FirstTimeLine reps={reps} at={weight} />}
        <HintSpot>
          {!apart &&
            (plate('workout.values', { edge: 'bottom', at: weight }) ??
              plate('workout.check', { edge: 'bottom', at: check }))}
        </HintSpot>
      </>
    ),
    [plate, reps, apart],
  );

  // The word on the last button of the top bar grows with the letters.
  const wider = FINISH_WORD * (useTextScale() - 1);
  const places = useMemo(
    () => ({
      top:
        plate('workout.rest', { edge: 'top', at: -141 - wider }) ??
        plate('workout.finish', { edge: 'top', at: -57 - wider / 2 }),
      card:
        (apart ? (plate('workout.values') ?? plate('workout.check')) : null) ??
        (alone ? null : plate('workout.superset', wide ? MENU.wide : MENU.phone)),
    }),
    [plate, apart, alone, wide, wider],
  );
  return { ...places, cardId, sets: hasSets ? sets : undefined, done: target };
}

const ROOMY_HEIGHT = 700;
const FINISH_WORD = 77;

/** Where the menu of a card is: on a phone there is also the button that folds the card. */
const MENU = { phone: { edge: 'bottom', at: -78 }, wide: { edge: 'top', at: -34 } } as const;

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
