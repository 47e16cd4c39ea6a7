import { requestExercisePick, resolveExercisePick } from '@/exercises/pickChannelStore';

test('the newest request gets the answer, an older one nothing', async () => {
  resolveExercisePick(['nobody asked']);
  const first = requestExercisePick();
  const second = requestExercisePick();
  resolveExercisePick(['squat']);
  resolveExercisePick(['too late']);
  await expect(first).resolves.toEqual([]);
  await expect(second).resolves.toEqual(['squat']);
});
