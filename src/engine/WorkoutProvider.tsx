import { type ReactNode, useEffect } from 'react';

import { useExerciseFavorites } from '@/engine/useExerciseFavorites';
import { useWear } from '@/engine/useWear';
import { WorkoutContext } from '@/engine/useWorkout';
import { workout } from '@/engine/workoutService';
import { useAppSettings } from '@/foundation/useAppSettings';
import { useVandelorix } from '@/session/useVandelorix';
import { useGoalDefault } from '@/training-data/useProfileGoals';

/** Starts the workout service and keeps it told of the session and the settings; it carries no data itself. */
export function WorkoutProvider({ children }: { children: ReactNode }) {
  return (
    <WorkoutContext value={workout.store}>
      <Connections />
      {children}
    </WorkoutContext>
  );
}

function Connections() {
  const token = useVandelorix(session => session.token);
  const account = useVandelorix(({ session }) => session?.user.id ?? null);
  const profile = useVandelorix(session => session.selectedProfile);
  const canEdit = useVandelorix(session => session.canEdit);
  const offline = useVandelorix(session => session.offline);
  const { settings, ready, update } = useAppSettings();
  const goal = useGoalDefault(profile?.id);
  const favorites = useExerciseFavorites();

  useEffect(() => {
    workout.configure({ settings, ready, update, goal });
  }, [settings, ready, update, goal]);
  useEffect(() => {
    workout.follow({ token, account, profile, canEdit, offline });
  }, [token, account, profile, canEdit, offline]);
  useEffect(() => workout.setFavorites(favorites), [favorites]);
  useEffect(() => workout.start(), []);
  useWear(
    workout.store,
    profile?.id ?? null,
    Boolean(account) && profile?.relationship === 'self',
  );
  return null;
}
