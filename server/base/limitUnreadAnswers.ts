import type { ServerResponse } from 'node:http';

/** The most bytes of all answers that wait for their readers. */
const MAX_BYTES = 200 * 1024 * 1024;

interface Answer {
  address: string;
  bytes: number;
}

/** The oldest first. */
const waiting = new Map<ServerResponse, Answer>();

/** The oldest answer of the address for which most is waiting. */
function nextToGiveUp(): ServerResponse | undefined {
  const sums = new Map<string, number>();
  for (const { address, bytes } of waiting.values()) {
    sums.set(address, (sums.get(address) ?? 0) + bytes);
  }
  const largest = Math.max(...sums.values());
  return [...waiting].find(([, { address }]) => sums.get(address) === largest)?.[0];
}

/**
 * An answer stays in memory until its caller has read it. When too much is waiting, answers are given
 * up, so that callers who never read can't fill the memory.
 */
export function limitUnreadAnswers(outgoing: ServerResponse, answer: Answer) {
  if (outgoing.destroyed) return;
  waiting.set(outgoing, answer);
  outgoing.once('close', () => waiting.delete(outgoing));
  let sum = 0;
  for (const [one, { bytes }] of waiting) {
    // Older versions of Node don't tell answers that wait behind others when the connection closes.
    if (one.req.socket.destroyed) waiting.delete(one);
    else sum += bytes;
  }
  while (sum > MAX_BYTES) {
    const lost = nextToGiveUp();
    if (!lost) return;
    sum -= waiting.get(lost)?.bytes ?? 0;
    waiting.delete(lost);
    lost.destroy();
  }
}
