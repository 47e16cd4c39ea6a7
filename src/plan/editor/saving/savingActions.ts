import { exercisesWord } from '@/foundation/language/russian';
import type { Store } from '@/foundation/store/store';
import { plannedWorkout, savedTitle } from '@/plan/editor/editedPlan';
import type { EditorState } from '@/plan/editor/editorState';
import type { TemplateRecord } from '@/records/templateTypes';
import type { WorkoutStore } from '@/records/workoutTypes';
import { ownTemplateStore } from '@/sets/own/ownTemplateStore';
import {
  excessExerciseCount,
  MAX_TEMPLATE_EXERCISES,
  setPayloadFrom,
  shownSet,
} from '@/sets/templateRecords';
import { workoutForEditor } from '@/training-data/workout/merging/editedWorkout';

type Editor = Store<EditorState>;
type Workouts = Pick<Store<WorkoutStore>, 'get'>;

const NO_DIARY = 'Профиль ещё не загружен';
const NO_EXERCISES = 'Добавьте хотя бы одно упражнение';
const fullSet = (tooMany: number) =>
  `В набор помещается ${exercisesWord(MAX_TEMPLATE_EXERCISES)}. Уберите лишние:\u00A0${tooMany}.`;

/** Queues the plan for the diary in which it was opened. False: the editor now says what is missing. */
export function savePlan(
  editor: Editor,
  workouts: Workouts,
  id: string,
  openedIn: string | null,
): boolean {
  const { plan, held } = editor.get();
  const diaryId = held?.profile_id ?? openedIn;
  if (!diaryId) return refuse(editor, NO_DIARY);
  if (plan.exercises.length === 0) return refuse(editor, NO_EXERCISES);
  const { catalogById, savePlan: queue } = workouts.get();
  const workout = plannedWorkout(plan, { id, diaryId, held }, catalogById);
  queue(workout);
  editor.set(now => ({ ...now, saved: plan, held: workoutForEditor(workout), error: '' }));
  return true;
}

/** Writes the exercises into the user's own template; its note stays. */
export function saveOwnTemplate(
  editor: Editor,
  workouts: Workouts,
  template: TemplateRecord,
  place: string,
): boolean {
  const { plan } = editor.get();
  if (plan.exercises.length === 0) return refuse(editor, NO_EXERCISES);
  const tooMany = excessExerciseCount(plan.exercises);
  if (tooMany > 0) return refuse(editor, fullSet(tooMany));
  const { catalogById } = workouts.get();
  const name = savedTitle(plan, catalogById);
  const payload = setPayloadFrom(name, plan.exercises, catalogById, template);
  const record = shownSet(template.id, payload, catalogById, template.note);
  ownTemplateStore.save(place, record, template);
  editor.set(now => ({ ...now, saved: plan, error: '' }));
  return true;
}

function refuse(editor: Editor, error: string): false {
  editor.set(now => ({ ...now, error }));
  return false;
}
