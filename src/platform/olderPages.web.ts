import { get } from 'idb-keyval';

import { records } from './database.web';

/*
 * Pages that were opened before 3 January 2027 know nothing of the lock: they ask by messages. This file and its call in
 * `tabLock.web.ts` can go when nobody has them open any more, in March.
 */

let messages: BroadcastChannel | undefined;
const ANSWER_MS = 500;

/**
 * Ends when such a page, if it has the diary, has stored what was entered there. `handOver` is called when it wants the
 * diary back; it waits for half a second then.
 */
export const olderPageStored = (handOver: () => void): Promise<void> =>
  new Promise(resolve => {
    setTimeout(resolve, ANSWER_MS);
    messages ??= new BroadcastChannel('vandelorix-diary');
    const asked = messages;
    get<{ page: string; turnedTo?: number }>('vandelorix.tab', records).then(holder => {
      asked.onmessage = ({ data }) => {
        if (data.ask) handOver();
        if (data.finished === holder?.page) resolve();
      };
      if (holder?.turnedTo) asked.postMessage({ ask: holder.page });
      else resolve();
    }, resolve);
  });
