import { get } from 'idb-keyval';

import { records } from './database.web';

/*
 * Pages that were opened before 3 January 2027 know nothing of the lock: they ask by messages. This file and its two calls
 * in `tabLock.web.ts` can go when nobody has them open any more, in March.
 */

const messages = new BroadcastChannel('vandelorix-diary');
const ANSWER_MS = 500;

/** Ends when such a page, if it has the diary, has stored what was entered there. */
export async function olderPageStored(): Promise<void> {
  const holder = await get<{ page: string; turnedTo?: number }>('vandelorix.tab', records);
  if (!holder?.turnedTo) return;
  await new Promise(resolve => {
    messages.addEventListener('message', ({ data }) => data.finished === holder.page && resolve(0));
    setTimeout(resolve, ANSWER_MS);
    messages.postMessage({ ask: holder.page });
  });
}

/** It waits for half a second before it takes the diary. */
export const onOlderPage = (leave: () => void): void =>
  messages.addEventListener('message', ({ data }) => data.ask && leave());
