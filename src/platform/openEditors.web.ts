/** Held by this page: within it, an editor may go on with what another one has left. */
const here = new Set<string>();

/** Tells other tabs what is being edited, until the returned function is called or the page is closed. */
export function holdEdited(id: string): () => void {
  let release = () => {};
  const left = new Promise<void>(resolve => (release = resolve));
  here.add(id);
  // Browsers have locks only at an address with https.
  navigator.locks?.request(id, () => left).catch(() => undefined);
  return () => {
    here.delete(id);
    release();
  };
}

/** What is being edited in other tabs. */
export async function editedElsewhere(): Promise<ReadonlySet<string>> {
  const locks = await navigator.locks?.query().catch(() => undefined);
  const held = locks?.held?.flatMap(({ name }) => name ?? []) ?? [];
  return new Set(held.filter(id => !here.has(id)));
}
