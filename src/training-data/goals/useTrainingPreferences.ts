import { useEffect, useMemo } from 'react';

import { useStore } from '@/foundation/store/useStore';
import type { EquipmentItem, TrainingPreferences } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { preferencesOf, preferencesStore } from '@/training-data/goals/preferencesStore';
import { fitFromPreferences } from '@/training-data/goals/trainingFit';

/** A diary's preferences as last known, asked anew when the caller is first drawn and when the server is back. */
export function useTrainingPreferences(
  profileId: string | null | undefined,
): TrainingPreferences | null {
  const offline = useVandelorix(session => session.offline);
  useEffect(() => {
    if (profileId) void preferencesStore.refresh(profileId);
  }, [profileId, offline]);
  return useStore(preferencesStore.store, all => preferencesOf(profileId, all));
}

/** What the selected diary's user can train with; null means no limit. */
export function useUserEquipment(): EquipmentItem[] | null {
  const known = useTrainingPreferences(useVandelorix(session => session.selectedProfile?.id));
  return useMemo(() => fitFromPreferences(known).fit.equipment, [known]);
}
