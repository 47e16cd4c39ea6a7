export function onForeground(_listener: () => void): () => void {
  return () => {};
}

export function onBackground(_listener: () => void): () => void {
  return () => {};
}
