import { openedPlan, plannedWorkout } from '@/plan/editor/editedPlan';
import { restoredPlan } from '@/plan/editor/saving/unsavedPlan';
import type { LocalWorkout } from '@/records/workoutTypes';
import { planSet, withSetCount, withTargets } from '@/training-data/planEntries';
import { workoutForEditor } from '@/training-data/workout/merging/editedWorkout';
import { asMergeBase } from '@/training-data/workout/merging/workoutBase';
import { sampleEntry, sampleWorkout } from '@/training-data/workout/workoutSamples';

const DAY = '2026-01-07';
const entry = (id: string) =>
  sampleEntry(id, '', { sets: [planSet(1, { target_weight_kg: 60 }, `${id}1`)] });
const plan = sampleWorkout([entry('bench'), entry('row')], {
  status: 'planned',
  scheduled_on: DAY,
  title: 'Верх',
  started_at: null,
});

/** The same plan as the server gives it, once the phone's own upload has arrived. */
const onServer = (copy: LocalWorkout, version: number): LocalWorkout => ({
  ...copy,
  version,
  base: asMergeBase(copy),
});

/** Two more sets of the bench press were planned when the system closed the app. */
function edited() {
  const held = workoutForEditor(plan);
  const opened = openedPlan(plan, DAY);
  const exercises = opened.exercises.map(one => (one.id === 'bench' ? withSetCount(one, 3) : one));
  return { id: plan.id, begun: '', held, forDay: null, plan: { ...opened, exercises } };
}
const summary = ({ exercises }: Pick<LocalWorkout, 'exercises'>) =>
  exercises.map(({ id, sets }) => `${id} ${sets.map(set => set.target_weight_kg).join()}`);

test('unsaved sets come back after the upload of the plan, a comment and a change by the coach', () => {
  const [bench, row] = plan.exercises;
  if (!bench || !row) throw new Error('The plan is empty');
  const exercises = [bench, withTargets(row, { target_weight_kg: 70 })];
  const now = workoutForEditor(onServer({ ...plan, exercises, coach_note: 'Легче' }, 3));
  const restored = restoredPlan(edited(), now, new Map());
  if (!restored) throw new Error('Nothing came back');
  const saved = plannedWorkout(restored, { id: now.id, diaryId: 'diary', held: now }, new Map());
  expect(summary(saved)).toEqual(['bench 60,60,60', 'row 70']);
  expect(saved).toMatchObject({ version: 3, coach_note: 'Легче', opened: now.opened });
});

test('a plan that has begun meanwhile is left alone', () => {
  const now = workoutForEditor(onServer({ ...plan, status: 'in_progress' }, 2));
  expect(restoredPlan(edited(), now, new Map())).toBeNull();
});
