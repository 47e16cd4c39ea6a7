import { act, renderHook } from '@testing-library/react-native';

import { useSegmentsOf } from '@/training-data/useSegments';

test('segments whose request got lost come by themselves', async () => {
  jest.useFakeTimers();
  jest
    .spyOn(globalThis, 'fetch')
    .mockRejectedValueOnce(new TypeError('Network request failed'))
    .mockImplementation(async () => Response.json({ items: [{ segment: 'trunk' }] }));
  const { result, unmount } = await renderHook(() => useSegmentsOf('T', ['m1']));
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(result.current).toMatchObject({ byId: {}, loading: false, failed: true });
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  expect(result.current).toMatchObject({ byId: { m1: [{ segment: 'trunk' }] }, failed: false });
  await unmount();
  jest.useRealTimers();
});
