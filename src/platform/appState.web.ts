function when(visible: boolean, listener: () => void): () => void {
  const check = () => {
    if ((document.visibilityState === 'visible') === visible) listener();
  };
  document.addEventListener('visibilitychange', check);
  return () => document.removeEventListener('visibilitychange', check);
}

export const onForeground = (listener: () => void) => when(true, listener);
export const onBackground = (listener: () => void) => when(false, listener);
