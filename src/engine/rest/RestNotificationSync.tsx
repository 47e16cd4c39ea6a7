import { useEffect, useState } from 'react';

import {
  createRestNotifier,
  restNotificationNative,
  type RestNotificationNative,
} from '@/engine/rest/restNotificationService';
import { useWorkout } from '@/engine/useWorkout';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { useVandelorix } from '@/session/useVandelorix';

/** Draws nothing; without the native module it does nothing either. */
export function RestNotificationSync() {
  return restNotificationNative && <Sync native={restNotificationNative} />;
}

function Sync({ native }: { native: RestNotificationNative }) {
  const [notifier] = useState(() => createRestNotifier(native));
  const { settings, ready: settingsReady } = useAppSettings();
  const workout = useWorkout();
  // Read from the settings, because the workout store takes them over a moment later, which would
  // look as if the user had switched the timer.
  const { restTimerEnabled: enabled, restAutoStop: autoStop } = settings;
  const athleteName = useVandelorix(({ selectedProfile }) =>
    selectedProfile?.relationship === 'coach'
      ? (selectedProfile.display_name.trim().split(/\s/)[0] ?? null)
      : null,
  );

  useEffect(() => notifier.start(), [notifier]);
  // After every drawing, because other units change the texts too.
  useEffect(() =>
    notifier.follow({
      ...workout,
      ready: workout.ready && settingsReady,
      enabled,
      autoStop,
      athleteName,
    }),
  );
  return null;
}
