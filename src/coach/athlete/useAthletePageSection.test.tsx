import { renderHook } from '@testing-library/react-native';

import { useAthletePageSection } from '@/coach/athlete/useAthletePageSection';
import type { AthleteRowState } from '@/coach/athlete/useAthleteRow';
import type { AthleteTraining } from '@/coach/athlete/useAthleteTraining';

const DAY = '2026-03-02';
const training = { isLoaded: true, results: [] } as unknown as AthleteTraining;
const known = (knownAt: number, ...unseen: string[]) =>
  ({ row: {}, unseen: new Set(unseen), failed: false, knownAt }) as unknown as AthleteRowState;

test.each([
  ['soon', 1000, 'results'],
  ['when the coach reads already', 5000, 'plan'],
])('a new workout that the server tells of %s', async (_, ms, section) => {
  const opened = Date.now();
  const { result, rerender } = await renderHook(
    (athlete: AthleteRowState) => useAthletePageSection(athlete, training, DAY),
    { initialProps: known(opened - 60_000) },
  );
  expect(result.current[0]).toBe('plan');
  await rerender(known(opened + ms, 'new'));
  expect(result.current[0]).toBe(section);
  // The workouts have been seen by now, but the section stays.
  await rerender(known(opened + 2 * ms));
  expect(result.current[0]).toBe(section);
});
