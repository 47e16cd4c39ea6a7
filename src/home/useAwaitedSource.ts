import { useWorkout } from '@/engine/useWorkout';
import { useStore } from '@/foundation/store/useStore';
import { useReadyOrTimedOut } from '@/foundation/useReadyOrTimedOut';
import { useHintsKnown } from '@/hints/useHintsKnown';
import type { FirstStepsModel } from '@/home/first-steps/useFirstSteps';
import type { HomeDiary } from '@/home/useHomeDiary';
import type { HomeProgram } from '@/home/useHomeProgram';
import { pendingFinaleStore } from '@/onboarding/first-week/pendingFinaleStore';
import { useVandelorix } from '@/session/useVandelorix';

/** How long a diary that this phone has never read may take to come from the server. */
const FIRST_READ_MS = 3000;

interface HomeParts {
  home: HomeDiary;
  steps: FirstStepsModel;
  program: HomeProgram;
}

/**
 * Whose answer the home's blocks still wait for. Drawn without it they would jump, so the page stays
 * hidden until this is null: when everything has come, or after a timeout.
 */
export function useAwaitedSource({ home, steps, program }: HomeParts): 'phone' | 'server' | null {
  const isOffline = useVandelorix(session => session.offline);
  const isHistoryAsked = useWorkout(store => store.absences.history === 'loading');
  const areHintsKnown = useHintsKnown();
  const isFirstWeekComing = useStore(pendingFinaleStore, ({ isComing }) => isComing);

  // Of a long history, the first workouts do.
  const areWorkoutsKnown = !home.loading || home.detailsById.size > 0;
  const isDiaryKnown =
    home.progress !== undefined &&
    program.known &&
    areHintsKnown &&
    areWorkoutsKnown &&
    !steps.isComing;
  const isServerAwaited = !isOffline && (isFirstWeekComing || (isHistoryAsked && !isDiaryKnown));
  // Before the first workout the main card speaks differently to coaches and to those who have one.
  const isNewcomerKnown = !home.first || home.todaysPlan !== null || steps.known;
  const isPhoneAwaited = home.loading || !program.known || steps.isComing || !isNewcomerKnown;

  const awaited = isServerAwaited ? 'server' : isPhoneAwaited ? 'phone' : null;
  const isSeen = useReadyOrTimedOut(awaited !== null, isServerAwaited ? FIRST_READ_MS : undefined);
  return isSeen ? null : awaited;
}
