export async function openLink(_url: string): Promise<void> {}

/** The app's own page in the phone's settings. */
export async function openAppSettings(): Promise<void> {}

/** Rejects when the phone has no screen for this Android action. */
export async function openAndroidSettings(_action: string): Promise<void> {}

/** Null where there is no Android. */
export const androidApiLevel: number | null = null;
