export const wasLookedAt = (): boolean => document.visibilityState !== 'hidden';

export const firstLook = (): Promise<void> =>
  new Promise(resolve => {
    if (wasLookedAt()) resolve();
    else document.addEventListener('visibilitychange', () => resolve(), { once: true });
  });
