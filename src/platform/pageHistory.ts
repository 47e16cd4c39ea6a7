/** Asks a window that lies over the page to close when the browser's way back is pressed. Phones have their own. */
export function takeWayBack(_close: () => void): () => void {
  return () => undefined;
}

/** Makes the browser's way back ask the open page to be left for an address, instead of leaving it. */
export function holdPage(_leave: (address: string) => void): () => void {
  return () => undefined;
}

/** Only a browser keeps the pages that the app had opened before it was loaded anew. */
export function forgetOlderPages(): void {}
