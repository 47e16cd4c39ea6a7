import { fetchUpdate } from '@/more/updates/bundle/bundleUpdateStore';
import type { Updates } from '@/platform/updates';

const LONG_AWAY_MS = 600_000;

interface ReturnTools {
  client: Updates;
  refreshApk: () => Promise<void>;
  now: () => number;
  onForeground: (listener: () => void) => () => void;
  onBackground: (listener: () => void) => () => void;
}

/** Looks for a package at once, and for everything new after a long absence. Returns the function that stops it. */
export function checkOnReturn(tools: ReturnTools): () => void {
  const { client, refreshApk, now } = tools;
  if (!client.enabled) return () => undefined;
  let leftAt: number | null = null;
  let fetching = false;

  async function fetchQuietly() {
    if (fetching) return;
    fetching = true;
    // A failure isn't shown: the next long absence tries again.
    await fetchUpdate(client).catch(() => undefined);
    fetching = false;
  }

  void refreshApk();
  const stops = [
    // On its way to the background a phone tells twice; the first time counts.
    tools.onBackground(() => (leftAt ??= now())),
    tools.onForeground(() => {
      const away = leftAt === null ? 0 : now() - leftAt;
      leftAt = null;
      if (away < LONG_AWAY_MS) return;
      void refreshApk();
      void fetchQuietly();
    }),
  ];
  return () => stops.forEach(stop => stop());
}
