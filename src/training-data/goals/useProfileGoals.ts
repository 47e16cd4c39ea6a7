import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useEffect } from 'react';

import { useStore } from '@/foundation/store/useStore';
import { onForeground } from '@/platform/appState';
import type { GoalDefault } from '@/records/workoutRecords';
import { goalDefault } from '@/training-data/goals/goalDefaults';
import { preferencesStore } from '@/training-data/goals/preferencesStore';
import { experienceFromApi, mainGoalOf } from '@/training-data/goals/questionnaire';

type ProfileId = string | null | undefined;

const useRecord = (profileId: ProfileId) =>
  useStore(preferencesStore.store, all => (profileId ? all[profileId]?.known : undefined));

/** What is known of a diary's preferences, asked for anew whenever the screen is shown. */
export function useFreshPreferences(profileId: ProfileId) {
  useFocusEffect(
    useCallback(() => {
      if (profileId) void preferencesStore.refresh(profileId);
    }, [profileId]),
  );
  return useRecord(profileId);
}

/** The diary's goals, the main one included; undefined while nothing is known. */
export const useProfileGoals = (profileId: ProfileId): string[] | undefined =>
  useFreshPreferences(profileId)?.goals;

/** Where new exercises start. Works outside screens too, and asks anew whenever the app is opened. */
export function useGoalDefault(profileId: ProfileId): GoalDefault {
  useEffect(() => {
    if (!profileId) return undefined;
    const ask = () => void preferencesStore.refresh(profileId);
    ask();
    return onForeground(ask);
  }, [profileId]);
  const record = useRecord(profileId);
  return goalDefault(mainGoalOf(record?.goals), experienceFromApi(record?.experience));
}
