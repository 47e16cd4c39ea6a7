import { useEffect } from 'react';
import type { ReactNode } from 'react';

import { useExerciseFavorites } from '@/engine/useExerciseFavorites';
import { WorkoutContext } from '@/engine/useWorkout';
import { useWear } from '@/engine/watch/useWear';
import { workoutService } from '@/engine/workoutService';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import type { Profile } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { useGoalDefault } from '@/training-data/goals/useProfileGoals';

const NO_DIARIES: Profile[] = [];

/** Starts and stops the workout service and tells it who is signed in and how the app is set. */
export function WorkoutProvider({ children }: { children: ReactNode }) {
  const token = useVandelorix(({ token: held }) => held);
  const account = useVandelorix(({ session }) => session?.user.id ?? null);
  const profile = useVandelorix(({ selectedProfile }) => selectedProfile);
  const canEdit = useVandelorix(session => session.canEdit);
  const offline = useVandelorix(session => session.offline);
  const diaries = useVandelorix(({ session }) => session?.profiles ?? NO_DIARIES);
  const { settings, ready, update } = useAppSettings();
  const goal = useGoalDefault(profile?.id);
  const favorites = useExerciseFavorites();

  useEffect(() => workoutService.start(), []);
  useEffect(
    () => workoutService.follow({ token, account, profile, canEdit, offline, diaries }),
    [token, account, profile, canEdit, offline, diaries],
  );
  useEffect(
    () => workoutService.configure({ settings, ready, update, goal }),
    [settings, ready, update, goal],
  );
  useEffect(() => workoutService.setFavorites(favorites), [favorites]);

  const isOwn = account !== null && profile?.relationship === 'self';
  useWear(workoutService.store, profile?.id ?? null, isOwn);

  return <WorkoutContext value={workoutService.store}>{children}</WorkoutContext>;
}
