import type { createGoingOn } from '@/active-workout/running/actions/goingOnActions';
import type { OpenSheet, Running } from '@/active-workout/running/actions/runningTypes';
import type { createTicking } from '@/active-workout/running/actions/tickingActions';
import { pauseTouches } from '@/foundation/touchPauseStore';
import { supersetOf } from '@/training-data/workout/supersets';
import type { CardActions } from '@/workout-ui/card/cardActions';

interface OtherActions {
  ticking: ReturnType<typeof createTicking>;
  goingOn: ReturnType<typeof createGoingOn>;
  openSheet: (sheet: OpenSheet) => void;
}

/** What the cards of the running workout do. */
export function createOnCard(
  { workout, flow, scroll, done }: Running,
  { ticking, goingOn, openSheet }: OtherActions,
) {
  const exerciseOf = (entryId: string) =>
    workout().active?.exercises.find(({ id }) => id === entryId)?.exercise_id;

  function groupOf(entryId: string): number | null {
    const { active } = workout();
    return (active && supersetOf(active, entryId)?.group) ?? null;
  }

  return {
    tick: ticking.tick,
    removeSet: ticking.removeSet,
    askWeight: ticking.askWeight,
    openSetMenu: ticking.openSetMenu,
    editSet: (_, setId) => ticking.editSet(setId),
    endEdit: () => ticking.editSet(null),
    setLaidOut: (_, setId, y) => scroll.setLaidOut(setId, y),

    updateSet(entryId, setId, patch) {
      if (groupOf(entryId) === null) done('workout.values');
      workout().updateSet(entryId, setId, patch);
    },
    addSet(entryId) {
      // Touches pause, because the tick of the new set comes under the finger.
      pauseTouches();
      flow().onTick(entryId);
      workout().addSet(entryId);
    },
    addRound(entryId) {
      const group = groupOf(entryId);
      if (group === null) return;
      pauseTouches();
      goingOn.addRound(group);
    },
    setIntensity: (entryId, level) => workout().setIntensity(entryId, level),

    openMenu(entryId) {
      done('workout.superset');
      const group = groupOf(entryId);
      openSheet(group === null ? { type: 'exercise', entryId } : { type: 'superset', group });
    },
    openOneRm(entryId) {
      const exerciseId = exerciseOf(entryId);
      if (exerciseId) openSheet({ type: 'oneRm', exerciseId });
    },
    openTechnique(entryId) {
      const exerciseId = exerciseOf(entryId);
      if (exerciseId && workout().catalogById.has(exerciseId)) {
        openSheet({ type: 'technique', exerciseId });
      }
    },
    /** Opens or folds a card. One that opens shows the set that is due. */
    toggleCard(cardId) {
      // Touches pause, because another card may come under the finger.
      pauseTouches();
      const opens = !flow().isOpen(cardId);
      scroll.hold(cardId);
      flow().toggle(cardId);
      if (opens) ticking.reveal(cardId, true);
    },
  } satisfies CardActions;
}
