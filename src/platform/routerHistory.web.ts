import type {
  BrowserHistoryAdapter,
  BrowserHistoryCommand,
} from 'expo-router/build/global-state/browserHistory.types';
import { createBrowserHistoryAdapter as createTheirs } from 'expo-router/build/global-state/browserHistoryAdapter';

/** Absent in older browsers, where the router's own way is used. */
const { navigation } = window as { navigation?: Navigation };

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

  function apply(command: BrowserHistoryCommand) {
    if (waiting) waiting.push(command);
    else if (command.op !== 'go' || !navigation) theirs.apply(command);
    else {
      waiting = [];
      void go(navigation, command.delta).then(() => {
        const commands = waiting ?? [];
        waiting = null;
        commands.forEach(apply);
      });
    }
  }

  return {
    apply,
    listen: tell =>
      theirs.listen(change => {
        if (!waiting) tell(change);
      }),
  };
}

const nextTask = () => new Promise(begin => setTimeout(begin));

async function go(pages: Navigation, steps: number) {
  // Waits until the changes that were asked for before are written.
  await nextTask();
  const page = pages.entries()[(pages.currentEntry?.index ?? 0) + steps];
  // Fails when the user goes somewhere himself.
  if (page) await pages.traverseTo(page.key).finished?.catch(() => undefined);
  // The router hears of the step only in the next task.
  await nextTask();
}
