import { type ReactNode, useMemo, useSyncExternalStore } from 'react';

import { sanitizeScale } from '@/foundation/settings/textScale';
import { A11yContext, type A11yState } from '@/foundation/settings/useA11y';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { useAriaKeys } from '@/foundation/useAriaKeys';
import { onSystemFlags, systemFlags } from '@/platform/accessibility';

export function A11yProvider({ children }: { children: ReactNode }) {
  const flags = useSyncExternalStore(onSystemFlags, systemFlags, systemFlags);
  const { settings } = useAppSettings();
  const { bigButtons, boldText, colorVision, highContrast, textBoost: workoutBoost } = settings;
  useAriaKeys();

  const state = useMemo<A11yState>(() => {
    const system = { ...flags, fontScale: sanitizeScale(flags.fontScale) };
    return {
      system,
      fontScale: system.fontScale,
      boldText: system.boldText || boldText,
      highContrast: system.highContrast || highContrast,
      reduceTransparency: system.reduceTransparency,
      reduceMotion: system.reduceMotion,
      bigButtons,
      colorVision,
      workoutBoost,
    };
  }, [flags, bigButtons, boldText, colorVision, highContrast, workoutBoost]);

  return <A11yContext.Provider value={state}>{children}</A11yContext.Provider>;
}
