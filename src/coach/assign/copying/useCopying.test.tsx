import { act, renderHook } from '@testing-library/react-native';

import { useCopying } from '@/coach/assign/copying/useCopying';
import { createStore } from '@/foundation/store/store';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';

test('a copy whose answer gets lost is told as made, and made once', async () => {
  const presses: string[] = [];
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, request) => {
    const { press_id } = JSON.parse(request?.body as string) as { press_id: string };
    presses.push(press_id);
    if (presses.length === 1) throw new TypeError('lost');
    return Response.json({ items: [{ workout_id: press_id, version: 1 }] });
  });
  const session = createStore({ session: null } as SessionContext);
  const { result } = await renderHook(() => useCopying('workout', jest.fn(), jest.fn()), {
    wrapper: ({ children }) => (
      <SessionStoreContext value={session}>{children}</SessionStoreContext>
    ),
  });
  await act(() => result.current.toggle('boris'));
  await act(() => result.current.copy('2026-01-05'));
  expect(result.current).toMatchObject({ error: '', chosen: [], busy: false });
  expect(result.current.done).toMatch(/^Назначено: 1 /);
  expect(presses).toEqual([expect.any(String), presses[0]]);
});
