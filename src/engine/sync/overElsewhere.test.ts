import { isOverElsewhere } from '@/engine/sync/overElsewhere';
import { newWorkout } from '@/training-data/workout/localWorkout';

const END = Date.parse('2024-05-15T09:00:00.000Z');
const MINUTE = 60_000;
const byCoach = { coach: true, active: false, last_at: '', user_id: 'coach' };

test.each([
  ['an athlete who ended it on another phone', null, -1, 1, true],
  ['whoever rests while the coach ends it', byCoach, -1, 1, false],
  ['whoever has long put the phone away by then', byCoach, -1, 15, true],
  ['whoever has gone on here since', null, 1, 15, false],
])('%s: the workout is over here, or not', (_, lead, edited, now, isOver) => {
  const times = { started_at: null, finished_at: new Date(END).toISOString(), timed_by: null };
  const active = { ...newWorkout('own'), editedAt: END + edited * MINUTE, theirEnd: times };
  const theirs = { status: 'done', finished_at: times.finished_at, lead } as const;
  expect(isOverElsewhere(active, theirs, END + now * MINUTE)).toBe(isOver);
});
