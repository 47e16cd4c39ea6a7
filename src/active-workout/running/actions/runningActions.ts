import { createEnding } from '@/active-workout/running/actions/endingActions';
import { createGoingOn } from '@/active-workout/running/actions/goingOnActions';
import { createRegrouping } from '@/active-workout/running/actions/regroupingActions';
import { createReplacing } from '@/active-workout/running/actions/replacingActions';
import type { OpenSheet, Running, Step } from '@/active-workout/running/actions/runningTypes';
import { createTicking } from '@/active-workout/running/actions/tickingActions';
import { pauseTouches } from '@/foundation/touchPauseStore';
import type { IntensityLevel, SetRecord } from '@/records/workoutRecords';
import { settleOpenCell } from '@/workout-ui/set/cellStepperStore';

type Patch = Partial<SetRecord>;

export type RunningActions = ReturnType<typeof createRunningActions>;

/** Everything that the user can do on the screen. The functions never change, so that a card redraws only with its exercise. */
export function createRunningActions(running: Running) {
  const { workout, flow, place, scroll, done, open } = running;
  const ticking = createTicking(running);
  const goingOn = createGoingOn(running, ticking);
  const ending = createEnding(running);
  const replacing = createReplacing(running);
  const regrouping = createRegrouping(running);

  const openSheet = (sheet: OpenSheet | null) => place.set(now => ({ ...now, sheet }));
  const addExercise = () => open({ name: 'picker' });

  function take(step: Step) {
    // The button offers the next step at once: a second hit would take that too.
    pauseTouches();
    // On a phone the button doesn't take the focus: an emptied field still has its old value.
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

  const exerciseOf = (entryId: string) =>
    workout().active?.exercises.find(({ id }) => id === entryId)?.exercise_id;

  function openTechnique(entryId: string) {
    const exerciseId = exerciseOf(entryId);
    if (exerciseId && workout().catalogById.has(exerciseId)) {
      openSheet({ type: 'technique', exerciseId });
    }
  }

  /** What opens shows the set that is due. */
  function toggleCard(cardId: string) {
    // The next card may come under the finger.
    pauseTouches();
    const opens = !flow().isOpen(cardId);
    scroll.hold(cardId);
    flow().toggle(cardId);
    if (opens) ticking.reveal(cardId, true);
  }

  /** The exercise that stood in the entry's place before. */
  function replacedName(entryId: string): string | null {
    const { active, catalogById } = workout();
    const replaced = active?.exercises.find(({ id }) => id === entryId)?.replaces;
    return (replaced && catalogById.get(replaced)?.name) || null;
  }

  const onSetLayout = (_entryId: string, setId: string, y: number) => scroll.setLaidOut(setId, y);

  const createCardCalls = (entryId: string) => ({
    onUpdateSet: (setId: string, patch: Patch) => {
      done('workout.values');
      workout().updateSet(entryId, setId, patch);
    },
    onToggleSet: (setId: string) => ticking.tick(entryId, setId),
    onAddSet: () => {
      // The new set comes under the finger, and with it its tick.
      pauseTouches();
      flow().onTick(entryId);
      workout().addSet(entryId);
    },
    onRemoveSet: (setId: string) => ticking.removeSet(entryId, setId),
    onSetMenu: (setId: string) => ticking.openSetMenu(entryId, setId),
    onNeedWeight: (setId: string) => ticking.askWeight(entryId, setId),
    onEditSet: ticking.editSet,
    onEditEnd: () => ticking.editSet(null),
    onSetLayout: scroll.setLaidOut,
    onIntensity: (level: IntensityLevel | null) => workout().setIntensity(entryId, level),
    onMenu: () => {
      done('workout.superset');
      openSheet({ type: 'exercise', entryId });
    },
    onOneRm: () => {
      const exerciseId = exerciseOf(entryId);
      if (exerciseId) openSheet({ type: 'oneRm', exerciseId });
    },
    onTechnique: () => openTechnique(entryId),
    onToggleExpanded: () => toggleCard(entryId),
  });

  const createSupersetCalls = (cardId: string, group: number) => ({
    onAddRound: () => {
      pauseTouches();
      goingOn.addRound(group);
    },
    onMenu: () => {
      done('workout.superset');
      openSheet({ type: 'superset', group });
    },
    onToggleExpanded: () => toggleCard(cardId),
  });

  return {
    ...ticking,
    ...replacing,
    ...regrouping,
    ...ending,
    take,
    openSheet,
    addExercise,
    openExercise: (exerciseId: string) => open({ name: 'exercise', exerciseId }),
    replacedName,
    cardCalls: remembered(createCardCalls),
    supersetCalls: remembered(createSupersetCalls),
    /** Of every superset's members. */
    memberCalls: {
      onToggleSet: ticking.tick,
      onUpdateSet: (entryId: string, setId: string, patch: Patch) =>
        workout().updateSet(entryId, setId, patch),
      onRemoveSet: ticking.removeSet,
      onSetMenu: ticking.openSetMenu,
      onNeedWeight: ticking.askWeight,
      onEditSet: (_entryId: string, setId: string) => ticking.editSet(setId),
      onEditEnd: () => ticking.editSet(null),
      onTechnique: openTechnique,
      onSetLayout,
    },
  };
}

/** The same callbacks for the same arguments. */
function remembered<A extends unknown[], R>(create: (...args: A) => R) {
  const made = new Map<string, R>();
  return (...args: A): R => {
    const key = args.join(' ');
    const known = made.get(key) ?? create(...args);
    made.set(key, known);
    return known;
  };
}
