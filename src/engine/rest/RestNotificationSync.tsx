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
  const ready = useWorkout(store => store.ready) && settingsReady;
  const rest = useWorkout(store => store.rest);
  const restWindow = useWorkout(store => store.restWindow);
  const active = useWorkout(store => store.active);
  const catalogById = useWorkout(store => store.catalogById);
  const extendRest = useWorkout(store => store.extendRest);
  // Not from the workout store: it takes the settings over a moment later, as if the user had switched.
  const { restTimerEnabled: enabled, restAutoStop: autoStop, units } = settings;
  const athleteName = useVandelorix(({ selectedProfile }) =>
    selectedProfile?.relationship === 'coach'
      ? (selectedProfile.display_name.trim().split(/\s/)[0] ?? null)
      : null,
  );

  useEffect(() => notifier.start(), [notifier]);
  useEffect(() => {
    notifier.follow({
      ready,
      enabled,
      rest,
      restWindow,
      autoStop,
      active,
      catalogById,
      athleteName,
      extendRest,
    });
    // The texts are written in the units of the moment.
  }, [
    notifier,
    ready,
    enabled,
    rest,
    restWindow,
    autoStop,
    active,
    catalogById,
    athleteName,
    extendRest,
    units,
  ]);
  return null;
}
