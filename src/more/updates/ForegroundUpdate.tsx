import { useEffect } from 'react';

import { refreshApkUpdate } from '@/more/updates/apk/apkUpdateStore';
import { checkOnReturn } from '@/more/updates/returnCheckService';
import { onBackground, onForeground } from '@/platform/appState';
import { updates } from '@/platform/updates';

/** Draws nothing: it looks for updates when the app comes back. */
export function ForegroundUpdate() {
  useEffect(
    () =>
      checkOnReturn({
        client: updates,
        refreshApk: () => refreshApkUpdate(),
        now: () => Date.now(),
        onForeground,
        onBackground,
      }),
    [],
  );
  return null;
}
