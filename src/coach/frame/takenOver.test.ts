import { isTakenOver } from '@/coach/frame/takenOverService';
import type { WorkoutDetail } from '@/records/workoutRecords';

const lead = (coach: boolean) => ({ coach, active: true, last_at: '', user_id: '' });
type Answer = Promise<Pick<WorkoutDetail, 'status' | 'lead'>>;

test.each<[string, () => Answer, boolean]>([
  ['the athlete records', async () => ({ status: 'in_progress', lead: lead(false) }), true],
  ['the athlete has finished', async () => ({ status: 'done', lead: lead(false) }), true],
  ['the coach still leads', async () => ({ status: 'in_progress', lead: lead(true) }), false],
  ['the phone has no signal for', () => Promise.reject(new Error('offline')), false],
  ['the server keeps silent about', () => new Promise(() => {}), false],
])('a workout that %s can be ended or not, after three seconds at most', async (_, ask, taken) => {
  jest.useFakeTimers();
  const answer = isTakenOver('w', ask);
  await jest.advanceTimersByTimeAsync(3000);
  await expect(answer).resolves.toBe(taken);
});
