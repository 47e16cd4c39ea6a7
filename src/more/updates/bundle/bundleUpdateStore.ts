import { createStore } from '@/foundation/store/store';
import { NO_RELEASE, releaseOf } from '@/more/updates/notes/releaseNotes';
import { updates, type Updates } from '@/platform/updates';

/** Of the running code; empty for what came with the installed package. */
export function currentRelease(client: Updates = updates) {
  return client.enabled && !client.embeddedLaunch ? releaseOf(client.manifest) : NO_RELEASE;
}

/** Forgotten with the end of the app, so that the next start offers a waiting update again. */
export const updateDismissal = createStore({ dismissed: false });

export const dismissUpdate = () => updateDismissal.set({ dismissed: true });

/** Whatever fails leaves the bar as it is, for another try. */
export const restartIntoUpdate = () => void updates.reload().catch(() => undefined);

/** True when a newer update has been downloaded: the client then tells of it. */
export async function fetchUpdate(client: Updates = updates): Promise<boolean> {
  if (!(await client.check())) return false;
  await client.fetch();
  return true;
}

/** The user has asked for it, so what was closed before shows again. */
export async function fetchUpdateNow(): Promise<boolean> {
  const isFetched = await fetchUpdate();
  if (isFetched) updateDismissal.set({ dismissed: false });
  return isFetched;
}
