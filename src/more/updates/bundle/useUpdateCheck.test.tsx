import { act, renderHook } from '@testing-library/react-native';

import { useUpdateCheck } from '@/more/updates/bundle/useUpdateCheck';
import { updates } from '@/platform/updates';

const fails = async () => Promise.reject(new Error('Failed to check for update'));

test.each([
  ['nothing newer', async () => false, fails, { state: 'latest' }],
  [
    'a failure of a server that is there',
    fails,
    async () => Response.json({ status: 'ok' }),
    { state: 'error', offline: false },
  ],
  [
    'a failure of a server in trouble',
    fails,
    async () => new Response('', { status: 500 }),
    { state: 'error', offline: false },
  ],
  ['a failure without a connection', fails, fails, { state: 'error', offline: true }],
])('a check tells %s', async (_, check, answer, told) => {
  jest.replaceProperty(updates, 'enabled', true);
  jest.spyOn(updates, 'check').mockImplementation(check);
  jest.spyOn(globalThis, 'fetch').mockImplementation(answer);
  const { result } = await renderHook(useUpdateCheck);
  await act(() => result.current.check());
  expect(result.current).toMatchObject(told);
  jest.restoreAllMocks();
});
