/** Tells other tabs what is being edited, until the returned function is called or the page is left. */
export function holdEdited(id: string): () => void {
  let release = () => {};
  const left = new Promise<void>(resolve => (release = resolve));
  // Browsers have locks only at an address with https.
  navigator.locks?.request(id, () => left).catch(() => undefined);
  // Chromium may keep the page for the way back, and the lock with it.
  window.addEventListener('pagehide', release, { once: true });
  return release;
}

/** What is being edited in any tab. */
export async function openEditors(): Promise<ReadonlySet<string>> {
  const locks = await navigator.locks?.query().catch(() => undefined);
  return new Set(locks?.held?.flatMap(({ name }) => name ?? []));
}
