import { createEnding } from '@/active-workout/running/actions/endingActions';
import { createGoingOn } from '@/active-workout/running/actions/goingOnActions';
import { createOnCard } from '@/active-workout/running/actions/onCardActions';
import { createRegrouping } from '@/active-workout/running/actions/regroupingActions';
import { createReplacing } from '@/active-workout/running/actions/replacingActions';
import type { OpenSheet, Running, Step } from '@/active-workout/running/actions/runningTypes';
import { createTicking } from '@/active-workout/running/actions/tickingActions';
import { pauseTouches } from '@/foundation/touchPauseStore';
import { settleOpenCell } from '@/workout-ui/set/cellStepperStore';

/** Everything that the user can do on the screen. It is made once: nothing redraws because of it. */
export function createRunningActions(running: Running) {
  const { workout, place, open } = running;
  const ticking = createTicking(running);
  const goingOn = createGoingOn(running, ticking);
  const ending = createEnding(running);
  const replacing = createReplacing(running);
  const regrouping = createRegrouping(running);

  const openSheet = (sheet: OpenSheet | null) => place.set(now => ({ ...now, sheet }));
  const addExercise = () => open({ name: 'picker' });

  function take(step: Step) {
    // Touches pause, because the button offers the next step at once, which a second tap would take
    // too.
    pauseTouches();
    // On a phone the button doesn't take the focus, so an emptied field would still count with its
    // old value.
    settleOpenCell();
    switch (step.type) {
      case 'tick':
        return ticking.tickOpen(step.set);
      case 'askWeight':
        return ticking.askWeight(step.set.exerciseId, step.set.setId);
      case 'goOn':
        return goingOn.goOn(step.entryId);
      case 'nextSet':
        return goingOn.nextSet(step.entryId);
      case 'nextRound':
        return goingOn.nextRound(step.group);
      case 'finish':
        return ending.confirmFinish();
      case 'addExercise':
        return addExercise();
    }
  }

  /** The exercise that stood in the entry's place before. */
  function replacedName(entryId: string): string | null {
    const { active, catalogById } = workout();
    const replaced = active?.exercises.find(({ id }) => id === entryId)?.replaces;
    return (replaced && catalogById.get(replaced)?.name) || null;
  }

  return {
    ...ticking,
    ...replacing,
    ...regrouping,
    ...ending,
    take,
    openSheet,
    openLoad: () => openSheet({ type: 'load' }),
    addExercise,
    openExercise: (exerciseId: string) => open({ name: 'exercise', exerciseId }),
    replacedName,
    onCard: createOnCard(running, { ticking, goingOn, openSheet }),
  };
}
