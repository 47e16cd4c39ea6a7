/** A browser opens pages in the background, too: nothing begins there before somebody looks. */
export const wasLookedAt = (): boolean => true;

export async function firstLook(): Promise<void> {}
