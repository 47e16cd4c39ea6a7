import { largeSetText } from '@/active-workout/large/largeTexts';
import { restButtonText } from '@/active-workout/rest/restTexts';
import type { ScreenState, ButtonAction } from '@/active-workout/running/actions/runningTypes';
import type { CardFlow } from '@/active-workout/running/useCardFlow';
import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { allSetsDone } from '@/engine/rest/restNotification';
import { isCardio } from '@/foundation/language/exerciseWords';
import type { ExerciseView, RestWindow, SetView } from '@/records/workoutTypes';
import { nextExerciseId, setValueText } from '@/training-data/workout/cardTexts';
import { canLog } from '@/training-data/workout/localWorkout';
import { nextSlot } from '@/training-data/workout/rounds';
import { memberLabel, supersetOf } from '@/training-data/workout/supersets';

export interface NextStepsInput extends Pick<
  RunningWorkout,
  'workout' | 'views' | 'rest' | 'restWindow' | 'canEdit'
> {
  flow: Pick<CardFlow, 'currentId'>;
  here: Pick<ScreenState, 'chainNext' | 'focusedSetId'>;
}

interface MainButton {
  label: string;
  /** Without the values, which stand in a line of their own in the large layout. */
  short: string;
  detail: string | null;
  step: ButtonAction;
  enabled: boolean;
  /** What is still to be typed before the set can be ticked. */
  lacks: string | null;
}

interface SideButton {
  label: string;
  spoken: string;
  step: ButtonAction;
}

interface RestButtons {
  startedAt: number;
  window: RestWindow;
  /** Of a superset; without one the bar shows the values of the next set. */
  round?: number;
  title?: string;
  preview: string;
  step: ButtonAction;
  side: SideButton;
}

export interface SupersetButtons {
  /** А2 */
  member: string;
  detail: string;
  step: ButtonAction;
  side: SideButton;
}

export interface NextSteps {
  main: MainButton;
  /** While a rest runs, in place of the main button. */
  rest: RestButtons | null;
  /** Inside a superset's round, in place of the main button. */
  chain: SupersetButtons | null;
  /** The button that goes past the sets that are left; in the large layout only. */
  onward: SideButton | null;
}

/** What the user can do next: every layout of the running workout draws its buttons from this. */
export function nextSteps(now: NextStepsInput): NextSteps {
  const rest = restButtons(now);
  const chain = rest ? null : chainButtons(now);
  const main = mainButton(now);
  const past = onward(now, rest, chain);
  return {
    main: rest || chain ? { ...main, lacks: null } : main,
    rest,
    chain,
    // Left out when the main button does the same.
    onward: main.step.type === 'goOn' ? null : past,
  };
}

const viewOf = ({ views }: NextStepsInput, entryId: string | null | undefined) =>
  views.find(view => view.local.id === entryId);

const openRow = (view: ExerciseView | undefined) => view?.rows.find(row => !row.done);

const joined = (parts: (string | null | undefined)[]) => parts.filter(Boolean).join(' · ');

function mainButton(now: NextStepsInput): MainButton {
  const { workout, flow, canEdit } = now;
  const { currentId } = flow;
  const view = viewOf(now, currentId);
  const row = openRow(view);
  if (view && row) return setButton(now, view, row);

  const plain = (label: string, step: ButtonAction): MainButton => ({
    label,
    short: label,
    detail: null,
    step,
    enabled: canEdit,
    lacks: null,
  });
  const next = nextExerciseId(workout, currentId);
  if (next) {
    const name = viewOf(now, next)?.exercise?.name;
    const button = plain(`Дальше: ${name ?? 'следующее упражнение'}`, {
      type: 'goOn',
      entryId: next,
    });
    return { ...button, short: 'Дальше', detail: name ?? null };
  }
  return workout.exercises.length > 0
    ? plain('Завершить тренировку', { type: 'finish' })
    : plain('Добавить упражнение', { type: 'addExercise' });
}

function setButton(
  { workout, canEdit }: NextStepsInput,
  view: ExerciseView,
  { set, workingNumber }: SetView,
): MainButton {
  const kind = view.exercise?.kind;
  const ref = { exerciseId: view.local.id, setId: set.id };
  if (canEdit && kind === 'weight_reps' && set.actual_weight_kg == null) {
    const label = 'Впишите вес';
    const step: ButtonAction = { type: 'askWeight', set: ref };
    return { label, short: label, detail: null, step, enabled: true, lacks: null };
  }
  const superset = supersetOf(workout, view.local.id);
  const what = superset
    ? memberLabel(superset, view.local.id)
    : workingNumber === null
      ? 'разминку'
      : `подход ${workingNumber}`;
  const short = `Записать ${what}`;
  const values = largeSetText(view, set);
  const loggable = canLog(set, kind);
  return {
    label: joined([short, setValueText(view, set)]),
    short,
    detail: joined(superset ? [view.exercise?.name, values] : [values]) || null,
    step: { type: 'tick', set: ref },
    enabled: canEdit && loggable,
    lacks: canEdit && !loggable ? lackText(kind) : null,
  };
}

function lackText(kind: string | undefined): string {
  if (isCardio(kind)) return 'Введите время';
  return kind === 'bodyweight_reps' ? 'Введите повторы' : 'Введите вес и повторы';
}

function restButtons(now: NextStepsInput): RestButtons | null {
  const { workout, rest, restWindow } = now;
  const rested = rest && viewOf(now, rest.workoutExerciseId);
  if (!rest || !restWindow || !rested) return null;

  const superset = supersetOf(workout, rested.local.id);
  const slot = superset && nextSlot(superset.members);
  const target = viewOf(now, slot?.exercise.id) ?? rested;
  const due = openRow(target);
  const set = slot?.set ?? (due ?? target.rows.at(-1))?.set;
  const allDone = allSetsDone(workout);
  const roundsDone = superset !== null && !slot;
  // True when the next set is on another card than the current one, for example after a restart of
  // the app.
  const elsewhere = !superset && target.local.id !== now.flow.currentId;
  return {
    startedAt: rest.startedAt,
    window: restWindow,
    ...(slot && { round: slot.round }),
    // Here the button would add a set, and nobody should think that one is still due.
    ...(!superset && !due && { title: 'Ещё подход' }),
    ...restButtonText({
      allDone: allDone || roundsDone,
      superset: superset !== null,
      round: slot?.round,
      nextLabel: superset && slot && memberLabel(superset, slot.exercise.id),
      preview: set ? setValueText(target, set) : '',
    }),
    // Other exercises still have open sets.
    ...(roundsDone && !allDone && { preview: '' }),
    // The values first: on a narrow phone only the name is cut.
    ...(elsewhere && {
      preview: joined([set && setValueText(target, set), target.exercise?.name ?? 'Упражнение']),
    }),
    step:
      superset && !slot
        ? { type: 'nextRound', group: superset.group }
        : { type: 'nextSet', entryId: target.local.id },
    side: sideButton(now, target.local.id, 'следующему упражнению'),
  };
}

function chainButtons(now: NextStepsInput): SupersetButtons | null {
  const { workout, rest, canEdit } = now;
  const { chainNext, focusedSetId } = now.here;
  if (rest || !canEdit || !chainNext || focusedSetId === chainNext.setId) return null;
  const superset = supersetOf(workout, chainNext.exerciseId);
  const slot = superset && nextSlot(superset.members);
  const view = viewOf(now, chainNext.exerciseId);
  if (!superset || !view || slot?.set.id !== chainNext.setId) return null;
  return {
    member: memberLabel(superset, chainNext.exerciseId),
    detail: joined([
      setValueText(view, slot.set),
      'без отдыха',
      view.exercise?.name ?? 'Упражнение',
    ]),
    step: { type: 'nextSet', entryId: chainNext.exerciseId },
    side: sideButton(now, chainNext.exerciseId),
  };
}

/** Leaves the exercise with the sets that it still has, or ends the workout after the last one. */
function sideButton(now: NextStepsInput, entryId: string, unnamed = 'Упражнение'): SideButton {
  const { workout } = now;
  const next = nextExerciseId(workout, entryId);
  if (!next) {
    return { label: 'Завершить', spoken: 'Завершить тренировку', step: { type: 'finish' } };
  }
  const left = supersetOf(workout, entryId) ? 'суперсет' : 'упражнение';
  const name = viewOf(now, next)?.exercise?.name ?? unnamed;
  return {
    label: 'Дальше',
    spoken: `Дальше: завершить ${left} и перейти к ${name}`,
    step: { type: 'goOn', entryId: next },
  };
}

function onward(
  now: NextStepsInput,
  rest: RestButtons | null,
  chain: SupersetButtons | null,
): SideButton | null {
  if (!now.canEdit) return null;
  const side = (rest ?? chain)?.side ?? currentSide(now);
  if (side?.step.type !== 'goOn') return null;
  const name = viewOf(now, side.step.entryId)?.exercise?.name ?? 'Упражнение';
  return { ...side, label: `Дальше: ${name}` };
}

function currentSide(now: NextStepsInput): SideButton | null {
  const { currentId } = now.flow;
  return currentId && !now.rest && openRow(viewOf(now, currentId))
    ? sideButton(now, currentId)
    : null;
}
