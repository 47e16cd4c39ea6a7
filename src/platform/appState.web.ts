/** Listens to `event` of the window. */
function on(event: string, listener: () => void): () => void {
  window.addEventListener(event, listener);
  return () => window.removeEventListener(event, listener);
}

/** As soon as this tab has read what others have changed: what is asked for before would meet the old state. */
export const onForeground = (listener: () => void) => on('takeover', listener);

/** Also when somebody turns to another window, which takes the diary. */
export const onBackground = (listener: () => void) => on('handover', listener);
