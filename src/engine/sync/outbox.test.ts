import {
  queueDelete,
  queuePlan,
  queueWorkout,
  revertToPlan,
  takePlanToStart,
  withNoteFromQueue,
} from '@/engine/sync/outbox';
import type { PreviousSet } from '@/records/workoutRecords';
import {
  localSummary,
  localUpdatedAt,
  newExercise,
  newSet,
} from '@/training-data/workout/localWorkout';
import { asMergeBase } from '@/training-data/workout/merging/workoutBase';
import { toPayload } from '@/training-data/workout/serverWorkout';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const failure = { attempts: 3, message: 'нет', parked: true };
const plan = sampleWorkout([sampleEntry('a', 'oo')], {
  status: 'planned',
  scheduled_on: '2024-05-15',
  started_at: null,
  revision: 3,
  version: 2,
});

test('queueing replaces the same workout, goes last, and is always newer', () => {
  const other = { ...plan, id: 'other' };
  const queue = queueWorkout([plan, other], {
    ...plan,
    revision: 1,
    queued: { syncFailure: failure },
  });
  expect(queue.map(entry => [entry.id, entry.revision])).toEqual([
    ['other', 3],
    ['workout', 4],
  ]);
  expect(queue[1]?.queued?.syncFailure).toBeUndefined();
  expect(queueDelete(queue, ['workout', 'x'], 'workout')).toEqual({
    outbox: [other],
    deletes: ['x', 'workout'],
  });
});

test('what the queue notes goes also where it stands directly on an entry', () => {
  const notes = { coachAction: 'plan', coachAccount: 'coach', athleteName: 'Анна' };
  const entry = { ...plan, ...notes, syncFailure: failure };
  expect(queueWorkout([], entry)).toStrictEqual([{ ...plan, ...notes }]);
  expect(takePlanToStart([entry], plan.id)).toStrictEqual({ plan, outbox: [] });
  expect(revertToPlan(entry)).not.toHaveProperty('syncFailure');
});

describe('a discarded workout', () => {
  const active = {
    ...plan,
    plan,
    status: 'in_progress' as const,
    started_at: DONE_AT,
    exercises: [sampleEntry('a', 'xx'), sampleEntry('added', 'x')],
    base: asMergeBase(sampleWorkout([sampleEntry('a', 'x')])),
    coach_note: 'written since',
    coachNoteSeen: 'old',
    revision: 9,
    version: 5,
  };

  test('returns to its plan without ticks, above both revisions', () => {
    const back = revertToPlan(active);
    expect(back).toMatchObject({
      status: 'planned',
      started_at: null,
      revision: 10,
      syncedRevision: 0,
      version: 5,
      coach_note: 'written since',
      coachNoteSeen: 'old',
    });
    expect(back).not.toHaveProperty('plan');
    expect(back.exercises).toEqual(plan.exercises);
    expect(toPayload(back)).not.toHaveProperty('unlog_ids');
  });

  test('its plan keeps asking the server to go back when it is edited before the upload', () => {
    const edited = queuePlan([revertToPlan(active)], { ...plan, title: 'Грудь' });
    expect(edited).toEqual([expect.objectContaining({ title: 'Грудь', revertToPlan: true })]);
    const taken = takePlanToStart(edited, plan.id);
    expect(taken?.outbox).toEqual([]);
    expect(taken?.plan).not.toHaveProperty('revertToPlan');
    expect(takePlanToStart([], plan.id)).toBeNull();
  });
});

test("a coach's comment that waits goes on with the workout that takes its place", () => {
  const note = {
    ...plan,
    queued: { coachAction: 'note' as const, coachAccount: 'coach' },
    coach_note: 'Ровнее',
    coachNoteSeen: 'old',
  };
  const finished = { ...plan, status: 'done' as const };
  const carried = { coach_note: 'Ровнее', coachNoteSeen: 'old' };
  expect(withNoteFromQueue([note], finished)).toMatchObject({ status: 'done', ...carried });
  expect(withNoteFromQueue([plan], finished)).toBe(finished);
  expect(takePlanToStart([note], plan.id)?.plan).toMatchObject(carried);
});

describe('new records', () => {
  const last: PreviousSet = {
    position: 1,
    weight_kg: 60,
    reps: 8,
    duration_s: null,
    distance_m: null,
    level: null,
  };
  test.each([
    ['the last time', newExercise('x', 0, null, [last], { level: 'heavy', reps: 5 }), 60, 8],
    ['the goal', newExercise('x', 0, null, [], { level: 'heavy', reps: 5 }), null, 5],
    [
      'nothing, when a level is given',
      newExercise('x', 0, 'light', null, { level: 'heavy', reps: 5 }),
      null,
      null,
    ],
  ])('an exercise starts from %s', (_, entry, weight, reps) => {
    expect(entry.sets).toEqual([
      expect.objectContaining({ actual_weight_kg: weight, actual_reps: reps, completed_at: null }),
    ]);
    expect(entry.pendingHistorySetId).toBe(weight ? undefined : entry.sets[0]?.id);
  });

  test('a set takes the values of the one before, never its type', () => {
    const warmup = sampleSet('w', { set_type: 'warmup', target_reps_min: 8, target_weight_kg: 40 });
    expect(newSet(2, warmup)).toMatchObject({
      set_type: 'working',
      actual_reps: 8,
      actual_weight_kg: 40,
    });
  });

  test('the row of a waiting workout counts what was done', () => {
    const set = sampleSet('s', { actual_weight_kg: 50, actual_reps: 10, completed_at: DONE_AT });
    const done = sampleWorkout(
      [sampleEntry('a', '', { sets: [set, { ...set, set_type: 'warmup' }] }), sampleEntry('b')],
      { status: 'done' },
    );
    const catalog = new Map([['a-exercise', sampleExercise('a-exercise')]]);
    expect(localSummary(done, catalog)).toMatchObject({
      exercise_count: 1,
      completed_sets: 1,
      volume_kg: 1000,
      version: 0,
    });
    expect(localUpdatedAt(plan)).toBe('2024-05-15T00:00:00.003Z');
  });
});
