import { memoryDisk } from '@/platform/memoryDisk';
import type { TrainingPreferences } from '@/records/workoutRecords';
import { goalDefault } from '@/training-data/goals/goalDefaults';
import { createProfileGoals } from '@/training-data/goals/profileGoalsStore';
import { createWeekGoals } from '@/training-data/goals/weekGoalStore';

const preferences = (rest: Partial<TrainingPreferences>) => rest as TrainingPreferences;

/** A phone with stored texts and a server whose answers the test gives. */
function setUp(stored: Record<string, string> = {}) {
  const kept = new Map(Object.entries(stored));
  const clock = { now: 0 };
  const asked: { answer: (value: TrainingPreferences) => void; fail: () => void }[] = [];
  const source = {
    disk: memoryDisk(kept),
    fetch: () =>
      new Promise<TrainingPreferences>((resolve, reject) => {
        asked.push({ answer: resolve, fail: () => reject(new Error('offline')) });
      }),
    now: () => clock.now,
  };
  return { source, kept, clock, asked };
}

const settled = () => new Promise(setImmediate);

test('one request serves all who ask, and none follows within a minute of its answer', async () => {
  const { source, clock, asked } = setUp();
  const goals = createWeekGoals(source);
  const both = [goals.refresh('me'), goals.refresh('me')];
  await settled();
  asked[0]?.fail();
  await Promise.all(both);
  void goals.refresh('me');
  await settled();
  asked[1]?.answer(preferences({ days_per_week: 4 }));
  await settled();
  expect(goals.store.get().me?.goal).toBe(4);
  clock.now = 59_999;
  await goals.refresh('me');
  expect(asked).toHaveLength(2);
});

test('a saved week goal is not undone by an answer that was on its way', async () => {
  const { source, asked, kept } = setUp();
  const goals = createWeekGoals(source);
  void goals.refresh('me');
  await settled();
  goals.remember('me', preferences({ days_per_week: 5 }));
  asked[0]?.answer(preferences({ days_per_week: 3 }));
  await settled();
  expect(goals.store.get().me?.goal).toBe(5);
  expect(JSON.parse(kept.get('vandelorix.week-goal.v1.me') ?? '')).toEqual({
    goal: 5,
    changes: [],
  });
});

test('the goal of earlier settings counts for the user’s own diary only', async () => {
  const { source } = setUp({ 'vandelorix.app-settings.v1': '{"weekGoal":4}' });
  const goals = createWeekGoals(source);
  void goals.refresh('me', true);
  void goals.refresh('athlete', false);
  await settled();
  expect(goals.store.get()).toEqual({ me: { goal: 4, changes: [] } });
});

test('goals are read in both stored forms, and the last answer counts', async () => {
  const { source, asked, kept } = setUp({
    'vandelorix.profile-goals.v1.old': '["strength"]',
    'vandelorix.profile-goals.v1.me': '{"goals":["muscle"],"experience":"novice"}',
    'vandelorix.profile-goals.v1.broken': '{',
  });
  const goals = createProfileGoals(source);
  for (const id of ['old', 'me', 'broken']) void goals.refresh(id);
  await settled();
  expect(goals.store.get()).toEqual({
    old: { goals: ['strength'] },
    me: { goals: ['muscle'], experience: 'novice' },
  });
  expect(kept.get('vandelorix.profile-goals.v1.old')).toBe('{"goals":["strength"]}');
  goals.remember('old', preferences({ goals: ['sport'] }));
  asked[0]?.answer(preferences({}));
  await settled();
  expect(goals.store.get().old).toEqual({ goals: [] });
});

test('beginners start strength work with less', () => {
  expect([
    goalDefault('strength', 'new'),
    goalDefault('strength', 'pro'),
    goalDefault(null, 'new'),
  ]).toEqual([
    { level: 'medium', reps: 8 },
    { level: 'heavy', reps: 5 },
    { level: 'medium', reps: 10 },
  ]);
});
