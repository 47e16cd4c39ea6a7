/*
 * Checks how tiredMuscles thins out as the plan lies further ahead.
 */
import { tiredMuscles } from '@/training-data/readiness';
import type { RecoveryRow } from '@/training-data/recovery';

test('a muscle that rests today may have recovered by the day of a plan', () => {
  const rows = [
    { muscle: 'quads', left: 3 },
    { muscle: 'chest', left: 1 },
    { muscle: 'lats', left: 0 },
  ] as RecoveryRow[];
  const tiredIn = (days: number) => [...tiredMuscles(rows, days)];
  // Chest with 1 day left is gone by day 1, quads by day 3.
  expect([0, 1, 2, 3].map(tiredIn)).toEqual([['quads', 'chest'], ['quads'], ['quads'], []]);
});
