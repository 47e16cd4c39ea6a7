import type { Store } from '@/foundation/store/store';
import {
  type EditedPlan,
  withAdded,
  withDay,
  withEntry,
  withIntensity,
  withMoved,
  without,
  withReturned,
  withOwnTarget,
  withTitle,
} from '@/plan/editor/editedPlan';
import type { EditorSheet, EditorState } from '@/plan/editor/editorState';
import type { OwnTarget } from '@/plan/editor/exercises/targetFields';
import { recentWorkouts } from '@/plan/editor/recentWorkouts';
import type { IntensityLevel, WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkoutExercise, WorkoutStore } from '@/records/workoutTypes';
import { inOrder } from '@/training-data/inOrder';
import { lastTimes, type LastTime } from '@/training-data/lastTimes';
import { planExercise, swapInPlan } from '@/training-data/planEntries';
import { cachedWorkout } from '@/training-data/workoutDetailsStore';
import { copyableTitle } from '@/training-data/workoutTitles';

/** What the user does in the editor. The functions stay the same, so that only a changed exercise is drawn again. */
export function createEditorActions(
  editor: Store<EditorState>,
  workouts: Pick<Store<WorkoutStore>, 'get'>,
  /** An exercise was taken out, and can be put back. */
  onRemoved: (putBack: () => void) => void = () => undefined,
) {
  const patch = (changes: Partial<EditorState>) => editor.set(now => ({ ...now, ...changes }));
  const change = (edit: (plan: EditedPlan) => EditedPlan) =>
    editor.set(now => {
      const plan = edit(now.plan);
      return plan === now.plan ? now : { ...now, plan };
    });
  const find = (entryId: string) => editor.get().plan.exercises.find(({ id }) => id === entryId);

  function planned(exerciseIds: readonly string[], times: ReadonlyMap<string, LastTime>) {
    const { catalogById, oneRms } = workouts.get();
    return exerciseIds.map(id =>
      planExercise(id, catalogById.get(id), times.get(id), oneRms[id] ?? null),
    );
  }

  let fills = 0;

  return {
    fail: (error: string) => patch({ error }),
    openSheet: (sheet: EditorSheet) => patch({ sheet }),
    closeSheet: () => patch({ sheet: null }),
    setTitle: (title: string) => change(plan => withTitle(plan, title)),
    setDay: (day: string) => change(plan => withDay(plan, day)),
    /** Replaces the whole plan; the new one counts as unsaved. */
    replace: (plan: EditedPlan) => patch({ plan }),
    move: (entryId: string, by: 1 | -1) => change(plan => withMoved(plan, entryId, by)),
    setEntry: (entry: LocalWorkoutExercise) => change(plan => withEntry(plan, entry.id, entry)),
    markOwn: (entryId: string, target: OwnTarget) =>
      change(plan => withOwnTarget(plan, entryId, target)),

    remove(entryId: string) {
      const entry = find(entryId);
      if (!entry) return;
      const index = editor.get().plan.exercises.indexOf(entry);
      change(plan => without(plan, entryId));
      onRemoved(() => change(plan => withReturned(plan, entry, index)));
    },

    setIntensity(entryId: string, level: IntensityLevel) {
      const entry = find(entryId);
      if (!entry) return;
      const { catalogById, oneRms } = workouts.get();
      const exercise = catalogById.get(entry.exercise_id);
      change(plan => withIntensity(plan, entryId, level, exercise, oneRmOf(entry, oneRms)));
    },

    add(exerciseIds: readonly string[]) {
      const entries = planned(exerciseIds, recentTimes(workouts.get().history));
      change(plan => withAdded(plan, entries));
    },

    swap(entryId: string, exerciseId: string) {
      const { catalogById, oneRms, history } = workouts.get();
      const entry = find(entryId);
      const exercise = catalogById.get(exerciseId);
      if (!entry || !exercise) return;
      const last = recentTimes(history).get(exerciseId);
      const next = swapInPlan(entry, exercise, last, oneRms[exerciseId] ?? null);
      change(plan => withEntry(plan, entryId, next));
    },

    /** Takes over what was done in an earlier workout. Only the newest request counts, and only while the list waits for it. */
    async fillFrom(workoutId: string) {
      const turn = ++fills;
      const { exercises: before } = editor.get().plan;
      const isAwaited = () => turn === fills && editor.get().plan.exercises === before;
      patch({ error: '' });
      let past: WorkoutDetail;
      try {
        past = await workouts.get().fetchWorkout(workoutId);
      } catch {
        if (isAwaited()) patch({ error: 'Нет связи — не удалось загрузить прошлую тренировку' });
        return;
      }
      if (!isAwaited()) return;
      const times = lastTimes([past]);
      const done = inOrder(past.exercises).flatMap(({ exercise_id }) =>
        times.has(exercise_id) ? exercise_id : [],
      );
      if (done.length === 0) {
        patch({ error: 'В той тренировке нет записанных подходов' });
        return;
      }
      const exercises = planned(done, times);
      const title = copyableTitle(past, workouts.get().templates) ?? '';
      change(plan => ({
        ...plan,
        exercises,
        title: plan.title.trim() ? plan.title : title,
        sourceTemplateId: past.source_template_id ?? null,
      }));
    },
  };
}

export type EditorActions = ReturnType<typeof createEditorActions>;

/** What the newest workouts tell, as far as they are loaded. */
const recentTimes = (history: readonly WorkoutListItem[] = []) =>
  lastTimes(recentWorkouts(history).flatMap(item => cachedWorkout(item) ?? []));

/** The current maximum, else the one that the plan was written for. */
export const oneRmOf = (
  entry: LocalWorkoutExercise,
  oneRms: Readonly<Record<string, number>>,
): number | null => oneRms[entry.exercise_id] ?? entry.server?.reference_one_rm_kg ?? null;
