import { useEffect, useMemo } from 'react';

import { useStore } from '@/foundation/store/useStore';
import type { EquipmentItem, TrainingPreferences } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { loadedPreferences, refreshPreferences } from '@/training-data/goals/preferencesService';
import { fitFromPreferences } from '@/training-data/goals/trainingFit';

/** A diary's preferences as last loaded, asked anew when the caller is first drawn and when the server is back. */
export function useTrainingPreferences(
  profileId: string | null | undefined,
): TrainingPreferences | null {
  const offline = useVandelorix(session => session.offline);
  useEffect(() => {
    if (profileId) void refreshPreferences(profileId);
  }, [profileId, offline]);
  return useStore(loadedPreferences, all => (profileId && all[profileId]) || null);
}

/** What the selected diary's user can train with; null means no limit. */
export function useUserEquipment(): EquipmentItem[] | null {
  const preferences = useTrainingPreferences(useVandelorix(session => session.selectedProfile?.id));
  return useMemo(() => fitFromPreferences(preferences).fit.equipment, [preferences]);
}
