const PATIENCE_MS = 8000;

/**
 * Waits for `task`, but not for long; what takes more time goes on by itself. `task` must not
 * reject.
 */
export function withPatience(task: Promise<unknown>): Promise<void> {
  return new Promise(resolve => {
    const timer = setTimeout(resolve, PATIENCE_MS);
    void task.finally(() => {
      clearTimeout(timer);
      resolve();
    });
  });
}
