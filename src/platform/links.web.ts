export async function openLink(url: string): Promise<void> {
  window.open(url, '_blank', 'noopener');
}

/** A browser has no settings screens that a page may open. */
export async function openAppSettings(): Promise<void> {}

export async function openAndroidSettings(_action: string): Promise<void> {
  throw new Error('There is no Android here');
}

export const androidApiLevel: number | null = null;
