import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

export function keepAwake(tag: string): () => void {
  // If this fails, the screen goes dark as usual.
  const started = activateKeepAwakeAsync(tag).catch(() => undefined);
  return () => {
    started.then(() => deactivateKeepAwake(tag)).catch(() => undefined);
  };
}
