export function isForeground(): boolean {
  return true;
}

export function onForeground(_listener: () => void): () => void {
  return () => {};
}

export function onBackground(_listener: () => void): () => void {
  return () => {};
}
