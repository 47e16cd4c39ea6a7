import { createStore } from '@/foundation/store/store';
import { EMPTY_RELEASE_NOTES, releaseOf } from '@/more/updates/notes/releaseNotes';
import { updates, type Updates } from '@/platform/updates';

/**
 * The release notes of the running code; empty for the code that came with the installed package.
 */
export function currentRelease(client: Updates = updates) {
  return client.enabled && !client.embeddedLaunch
    ? releaseOf(client.manifest)
    : EMPTY_RELEASE_NOTES;
}

/** Not stored, so that the next start of the app offers a waiting update again. */
export const updateDismissal = createStore({ dismissed: false });

export const dismissUpdate = () => updateDismissal.set({ dismissed: true });

/** If the restart fails, the bar stays for another try. */
export const restartIntoUpdate = () => void updates.reload().catch(() => undefined);

/** True when a newer update has been downloaded: the client then tells of it. */
export async function fetchUpdate(client: Updates = updates): Promise<boolean> {
  if (!(await client.check())) return false;
  await client.fetch();
  return true;
}

/** The user has asked for it, so what was closed before shows again. */
export async function fetchRequestedUpdate(): Promise<boolean> {
  const isFetched = await fetchUpdate();
  if (isFetched) updateDismissal.set({ dismissed: false });
  return isFetched;
}
