const TIMEOUT_MS = 8000;

/** Waits some seconds for `task`, which then goes on by itself. It must not reject. */
export function waitAtMost(task: Promise<unknown>): Promise<void> {
  return new Promise(resolve => {
    const timer = setTimeout(resolve, TIMEOUT_MS);
    void task.finally(() => {
      clearTimeout(timer);
      resolve();
    });
  });
}
