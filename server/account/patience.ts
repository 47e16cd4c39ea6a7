import { setTimeout as wait } from 'node:timers/promises';

const FIRST_MS = 250;
const FORGOTTEN_MS = 15 * 60_000;
const MOST_KEPT = 10_000;

const wrong = new Map<string, { times: number; at: number }>();

/**
 * Who guesses waits longer each time for the answer. The right password never waits, so nobody can lock the owner
 * of an account out.
 */
export async function slowDown(address: string, account: string, longest: number) {
  const key = `${address} ${account}`;
  const now = Date.now();
  const before = wrong.get(key);
  const times = before && now - before.at < FORGOTTEN_MS ? before.times + 1 : 1;
  wrong.delete(key);
  // The oldest stand first.
  for (const oldest of wrong.keys()) {
    if (wrong.size < MOST_KEPT) break;
    wrong.delete(oldest);
  }
  wrong.set(key, { times, at: now });
  if (times > 1) await wait(Math.min(longest, FIRST_MS * 2 ** (times - 2)));
}

export function forgive(address: string, account: string) {
  wrong.delete(`${address} ${account}`);
}
