import type {
  BrowserHistoryAdapter,
  BrowserHistoryCommand,
} from 'expo-router/build/global-state/browserHistory.types';
import { createBrowserHistoryAdapter as createTheirs } from 'expo-router/build/global-state/browserHistoryAdapter';

import { goInHistory } from './pageHistory.web';

/**
 * By itself the router waits a tenth of a second for each of its steps back. A busy phone needs longer, and
 * the late step was then taken for the user's: it led away from what he had opened meanwhile.
 */
export function createBrowserHistoryAdapter(): BrowserHistoryAdapter {
  const theirs = createTheirs();
  /**
   * Changes of the history that were asked for since a step began, to be made after it; null while
   * there is no step.
   */
  let waiting: BrowserHistoryCommand[] | null = null;
  /** The entry to which the user has gone himself, until the app leads on. */
  let chosen: string | null = null;

  async function go(steps: number) {
    // Waits until the changes that were asked for before are written.
    await new Promise(begin => setTimeout(begin));
    await goInHistory(steps);
    const commands = waiting ?? [];
    waiting = null;
    commands.forEach(apply);
  }

  function apply(command: BrowserHistoryCommand) {
    if (waiting) return void waiting.push(command);
    // Whoever goes back at once is already elsewhere when a page gets its whole address.
    if (command.op === 'replace' && chosen && command.entryId !== chosen) return;
    if (command.op !== 'replace') chosen = null;
    if (command.op !== 'go') theirs.apply(command);
    else {
      waiting = [];
      void go(command.delta);
    }
  }

  return {
    apply,
    listen: tell =>
      theirs.listen(change => {
        if (waiting) return;
        chosen = change.id;
        tell(change);
      }),
  };
}
