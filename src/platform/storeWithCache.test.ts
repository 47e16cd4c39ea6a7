import { createMemoryDisk } from './memoryDisk';
import { storeWithCache } from './storeWithCache';

test('a secret is decrypted once, and a late answer does not bring back an older one', async () => {
  const { get, set, remove } = createMemoryDisk();
  const slow = jest.fn((key: string) => get(key));
  const store = storeWithCache({ get: slow, set, remove });
  await set('token', 'old');
  slow.mockRejectedValueOnce(new Error('The phone is still locked'));
  await expect(store.get('token')).rejects.toThrow('locked');

  let answer = (_text: string) => {};
  slow.mockReturnValueOnce(new Promise(resolve => (answer = resolve)));
  const late = store.get('token');
  await store.set('token', 'new');
  answer('old');
  expect([await late, await store.get('token')]).toEqual(['old', 'new']);
  await store.remove('token');
  expect(await store.get('token')).toBeNull();
  expect(slow).toHaveBeenCalledTimes(2);
});
