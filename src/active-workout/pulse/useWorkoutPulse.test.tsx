import { act, renderHook, waitFor } from '@testing-library/react-native';

import { useWorkoutPulse } from '@/active-workout/pulse/useWorkoutPulse';
import { saveBatch } from '@/engine/watch/pulseTraceStore';

const workout = { id: 'w', profile_id: 'me' };
const bpm = (rows: number[]) => rows.map((value, at): [number, number] => [at + 1, value]);
const record = (offset: number, values: number[]) =>
  act(() =>
    saveBatch({
      profile: 'me',
      id: 'w',
      offset,
      rows: bpm([...Array(offset), ...values]).slice(offset),
    }),
  );

test('whoever has more of the heart rate is believed, also after later batches', async () => {
  // An answer may lack a list.
  jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => Response.json({ samples: bpm([90, 91, 92]) }));
  await record(0, [70, 71]);
  const { result, rerender } = await renderHook(useWorkoutPulse, { initialProps: workout });
  const rates = () => result.current?.samples.map(([, value]) => value);
  await waitFor(() => expect(rates()).toEqual([90, 91, 92]));
  expect(result.current).toMatchObject({ phases: [], kcal: 0 });

  await record(2, [72]);
  await waitFor(() => expect(rates()).toEqual([70, 71, 72]));
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ phases: [] }));
  await rerender({ ...workout, id: 'other' });
  expect(rates()).toBeUndefined();
  await waitFor(() => expect(result.current).toBeNull());
});
