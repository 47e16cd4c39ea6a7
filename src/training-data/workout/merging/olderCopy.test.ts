import type { LocalWorkout } from '@/records/workoutTypes';
import { forEditor, restoredDraft } from '@/training-data/workout/merging/editedWorkout';
import { rebaseOnServer } from '@/training-data/workout/merging/mergedWorkout';
import { fromServer, toPayload } from '@/training-data/workout/serverWorkout';
import { sampleEntry, sampleWorkout } from '@/training-data/workout/workoutSamples';

/**
 * Stored by an earlier version of the app. The server had the running workout with one tick; without
 * a signal that set was opened and the next one done, the press removed, the workout ended and its
 * times corrected.
 */
const STORED = `{"id":"workout","profile_id":"own","source_template_id":null,"title":null,"status":"done",
"scheduled_on":null,"started_at":"2024-05-15T06:00:00.000Z",
"finished_at":"2024-05-15T07:00:00.000Z","note":null,"coach_note":null,
"assigned_by_user_id":null,"exercises":[{"id":"squat","exercise_id":"squat","position":0,
"intensity_level":"heavy","note":null,"sets":[{"id":"squat1","position":1,"set_type":"working",
"target_weight_kg":null,"target_reps_min":null,"target_reps_max":null,"actual_weight_kg":50,
"actual_reps":5,"actual_duration_s":null,"actual_distance_m":null,"actual_level":null,
"completed_at":null},{"id":"squat2","position":2,"set_type":"working","target_weight_kg":null,
"target_reps_min":null,"target_reps_max":null,"actual_weight_kg":50,"actual_reps":5,
"actual_duration_s":null,"actual_distance_m":null,"actual_level":null,
"completed_at":"2024-05-15T06:01:00.000Z"}],"server":{"reference_one_rm_kg":null,
"record_one_rm_kg":null,"target_percent_min":null,"target_percent_max":null,
"target_sets_min":null,"target_sets_max":null,"target_reps_min":null,"target_reps_max":null,
"rest_min_s":null,"rest_max_s":null,"previous_sets":[],"intensity_level":null},
"server_set_ids":["squat1","squat2"],"planned_sets":2,"intensity_source":"auto"}],"revision":11,
"syncedRevision":5,"workoutTimerEnabled":true,"version":1,"untouched":{"workout title":"[null]",
"workout scheduled_on":"[null]","workout note":"[null]","squat intensity_level":"[null,null]",
"squat note":"[null]","squat superset_rest_s":"[null]"},
"observedFacts":{"squat1":"2024-05-15T10:00:00.000Z"},
"takenBack":{"squat1":["2024-05-15T10:00:00.000Z"],"press":[],"press1":[],
"squat2":["2024-05-15T10:01:00.000Z"]},"timesFrom":"editor"}`;
const copy = JSON.parse(STORED) as LocalWorkout;

/** Only the notes of the very first versions. */
const FIRST_NOTES = Object.fromEntries(
  Object.entries(copy).filter(([name]) => !/untouched|takenBack|timesFrom/.test(name)),
) as unknown as LocalWorkout;

const theirs = (status: 'in_progress' | 'done') => ({
  ...sampleWorkout([sampleEntry('squat', 'xo', { note: 'Глубже' }), sampleEntry('press')], {
    profile_id: 'own',
    status,
    version: 2,
  }),
  updated_at: '',
});
const doneIn = ({ exercises }: Pick<LocalWorkout, 'exercises'>) =>
  exercises.map(({ id, sets }) => [id, ...sets.map(set => Boolean(set.completed_at))]);
const TIMES = { started_at: '2024-05-15T06:00:00.000Z', finished_at: '2024-05-15T07:00:00.000Z' };

test('what was ended and corrected in an earlier version is sent as it was left', () => {
  expect(toPayload(copy)).toMatchObject({
    ...TIMES,
    status: 'done',
    timed_by: 'hand',
    base_version: 1,
    unlog_ids: ['squat1'],
  });
  const merged = rebaseOnServer(copy, theirs('in_progress'));
  expect(merged).toMatchObject({ ...TIMES, status: 'done', exercises: [{ note: 'Глубже' }] });
  expect(doneIn(merged)).toEqual([['squat', false, true]]);
  expect(toPayload(merged)).toMatchObject({ base_version: 2, unlog_ids: ['squat1'] });
});

test('a copy that only knows ticks and sets of the server keeps its own values and its unticked set', () => {
  expect(toPayload(FIRST_NOTES)).toMatchObject({ base_version: 1, unlog_ids: ['squat1'] });
  const merged = rebaseOnServer(FIRST_NOTES, theirs('in_progress'));
  expect(merged).toMatchObject({ status: 'done', exercises: [{ note: null }, { id: 'press' }] });
  expect(doneIn(merged)).toEqual([
    ['squat', false, true],
    ['press', false],
  ]);
});

test('what was removed and brought back in an earlier version is not taken for removed there', () => {
  const [squat] = copy.exercises;
  const open = squat?.sets.map(set => ({ ...set, completed_at: null })) ?? [];
  const back = { ...copy, observedFacts: {}, takenBack: { squat: [], squat1: [], squat2: [] } };
  const ours = { ...back, exercises: copy.exercises.map(entry => ({ ...entry, sets: open })) };
  const merged = rebaseOnServer(ours, { ...theirs('in_progress'), exercises: [] });
  expect(doneIn(merged)).toEqual([['squat', false, false]]);
});

test('what was cancelled and begun again in an earlier version does not last from its first start', () => {
  const anew = { ...FIRST_NOTES, status: 'in_progress', begunAnew: true } as const;
  expect(toPayload(anew)).toMatchObject({ revert_to_plan: true });
  const { started_at } = rebaseOnServer(anew, {
    ...theirs('in_progress'),
    started_at: '2024-05-15T05:00:00.000Z',
  });
  expect(started_at).toBe(copy.started_at);
});

test('a draft that it has left in an editor comes back in the workout as it is now', () => {
  const now = forEditor(fromServer(theirs('done')));
  const draft = restoredDraft(copy, now);
  expect(draft).toMatchObject({ ...TIMES, version: 2, opened: now.opened });
  expect(draft.exercises).toMatchObject([{ id: 'squat', note: 'Глубже' }]);
  expect(doneIn(draft)).toEqual([['squat', false, true]]);
});
