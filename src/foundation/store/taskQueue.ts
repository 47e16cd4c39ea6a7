/** Runs steps one after the other. The caller is told of a failure, and the next step goes on. */
export function createTaskQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(step: () => Promise<T>): Promise<T> => {
    const result = last.then(step);
    last = result.catch(() => undefined);
    return result;
  };
}
