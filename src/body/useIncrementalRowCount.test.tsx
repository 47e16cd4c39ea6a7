import { act, renderHook } from '@testing-library/react-native';

import { useIncrementalRowCount } from '@/body/useIncrementalRowCount';

test('a long list comes in steps, also when it is opened once more', async () => {
  jest.useFakeTimers();
  const { result, rerender } = await renderHook(useIncrementalRowCount, { initialProps: 5 });
  const counts: number[] = [];
  for (const wanted of [50, 5, 50]) {
    await rerender(wanted);
    counts.push(result.current);
    for (let step = 0; step < 3; step += 1) await act(() => jest.advanceTimersByTimeAsync(16));
    counts.push(result.current);
  }
  expect(counts).toEqual([20, 50, 5, 5, 20, 50]);
  jest.useRealTimers();
});
