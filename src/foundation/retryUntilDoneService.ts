import { onForeground } from '@/platform/appState';

const FIRST_WAIT_MS = 5_000;
const MAX_RETRY_DELAY_MS = 300_000;

/**
 * Repeats a task that answers false until it answers true: after a while that grows, and whenever
 * the app comes to the front. Returns the function that stops it.
 */
export function retryUntilDone(task: () => Promise<boolean>): () => void {
  let stopped = false;
  let running = false;
  let wait = FIRST_WAIT_MS;
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function run() {
    if (running) return;
    running = true;
    clearTimeout(timer);
    const done = await task().catch(() => false);
    running = false;
    if (done || stopped) return;
    timer = setTimeout(() => void run(), wait);
    wait = Math.min(wait * 2, MAX_RETRY_DELAY_MS);
  }

  void run();
  const stopListening = onForeground(() => void run());
  return () => {
    stopped = true;
    clearTimeout(timer);
    stopListening();
  };
}
