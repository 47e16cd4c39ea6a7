import { createStarts } from '@/engine/activeWorkoutService';
import { shouldRelease } from '@/engine/coachLead';
import { createDiaryChoice } from '@/engine/diaryChoiceService';
import { createDiaryData } from '@/engine/diaryDataService';
import type {
  EnginePorts,
  WorkoutDesk,
  WorkoutSession,
  WorkoutSettings,
} from '@/engine/enginePorts';
import { createExercises } from '@/engine/exercisesService';
import { askAboutLed, getLed } from '@/engine/ledWorkoutStore';
import { deletePulse } from '@/engine/pulseStore';
import { createRest } from '@/engine/restService';
import { createSavedWorkouts } from '@/engine/savedWorkoutsService';
import { createSets } from '@/engine/setsService';
import { createSyncLoop, isDirty } from '@/engine/syncLoopService';
import { createWorkoutDesk } from '@/engine/workoutDeskStore';
import { workoutServer } from '@/engine/workoutServerService';
import { workoutStorage } from '@/engine/workoutStorageStore';
import type { ExerciseFavorites, WorkoutOperations, WorkoutStore } from '@/engine/workoutTypes';
import { typo } from '@/foundation/russian';
import type { Store } from '@/foundation/store';
import { FIRST_STEPS_KEYS } from '@/hints/firstSteps';
import { markHintShown } from '@/hints/hintStore';
import { onForeground } from '@/platform/appState';
import { lightTap, successTap } from '@/platform/haptics';
import {
  keepWorkoutsOffline,
  loadWorkout,
  localLastDone,
  localPreviousSets,
  primeWorkout,
  warmWorkoutsFromPhone,
} from '@/training-data/workoutDetailsStore';

const ENDED_ELSEWHERE = typo('Тренировку завершили на другом устройстве. Она в истории');
const ENDED_BY_ATHLETE = typo('Спортсмен завершил тренировку у себя');

export interface WorkoutService {
  store: Store<WorkoutStore>;
  /** Returns the function that stops it. */
  start: () => () => void;
  follow: (session: WorkoutSession) => void;
  configure: (settings: WorkoutSettings) => void;
  setFavorites: (favorites: ExerciseFavorites) => void;
}

/** The one service through which the app reads and changes the training of the open diary. */
export function createWorkoutService(ports: EnginePorts): WorkoutService {
  const desk = createWorkoutDesk(ports);
  const data = createDiaryData(desk, ports);
  const { refreshHistory, refreshTemplates } = data.operations;
  const loop = createSyncLoop(desk, ports, refreshHistory);
  const { schedule } = loop;
  const rest = createRest(desk, ports);
  const choice = createDiaryChoice(desk, ports, {
    openDiary: next => void data.openDiary(next, schedule),
    backOnline() {
      const { diary } = desk.get();
      void data.refreshCatalog();
      if (diary) void refreshTemplates(diary);
      void refreshHistory();
      schedule(true);
    },
  });
  let updateSettings: WorkoutSettings['update'] = () => undefined;

  const operations: WorkoutOperations = {
    ...data.operations,
    ...rest.operations,
    ...createStarts(desk, ports, data),
    ...createExercises(desk, ports, data, rest),
    ...createSets(desk, ports, rest, schedule),
    ...createSavedWorkouts(desk, ports, rest, schedule, refreshHistory),
    forgetDevice: choice.forgetDevice,
    wearCurrent: workout => desk.get().active === workout,
    setRestTimerEnabled(on) {
      desk.publish({ settings: { ...desk.get().settings, restTimerEnabled: on } });
      updateSettings({ restTimerEnabled: on });
      if (!on) rest.operations.stopRest();
    },
    retrySync: () => schedule(true),
    dismissSyncNotice: () => desk.publish({ syncNotice: '' }),
  };
  const store = desk.withOperations(operations);
  desk.subscribe(releaseWorkout(desk, rest.operations.stopRest));

  return {
    store,
    start() {
      void choice.start();
      const stopListening = ports.onForeground(() => {
        rest.wake();
        schedule();
      });
      return () => {
        stopListening();
        loop.stop();
        rest.stop();
      };
    },
    follow: choice.follow,
    configure({ settings, ready, update, goal }) {
      updateSettings = update;
      desk.publish({ settings, settingsReady: ready, goal });
    },
    setFavorites: favorites => desk.publish({ favorites }),
  };
}

/** Continued or ended elsewhere, the workout is let go here once everything of it is sent. */
function releaseWorkout(desk: WorkoutDesk, stopRest: () => void) {
  let seen = desk.get();
  return () => {
    const before = seen;
    const now = desk.get();
    seen = now;
    if (now.active === before.active && now.serverRows === before.serverRows) return;
    const { active, profile, serverRows } = now;
    const row = serverRows.find(({ id }) => id === active?.id);
    const version = active?.version ?? 0;
    if (!active || !row || row.version < version) return;
    const isCoach = profile?.relationship === 'coach' && active.profile_id === profile.id;
    // Kept, it would pass for a workout without the sets recorded there, and be deleted as such.
    const isEnded = row.status === 'done' && row.version > version && !isDirty(active);
    if (isEnded) desk.publish({ syncNotice: isCoach ? ENDED_BY_ATHLETE : ENDED_ELSEWHERE });
    if (
      isEnded ||
      shouldRelease(isCoach, row.lead?.coach, active.revision, active.syncedRevision)
    ) {
      stopRest();
      desk.setActive(null);
    }
  };
}

export const workout = createWorkoutService({
  storage: workoutStorage,
  server: workoutServer,
  clock: {
    now: () => Date.now(),
    after(ms, run) {
      const timer = setTimeout(run, ms);
      return () => clearTimeout(timer);
    },
  },
  details: {
    loadWorkout,
    primeWorkout,
    keepWorkoutsOffline,
    warmWorkoutsFromPhone,
    localLastDone,
    localPreviousSets,
  },
  led: { getLed, askAboutLed },
  onTick: lightTap,
  onRestDue: successTap,
  onForeground,
  deletePulse,
  onCoachPlan: () => markHintShown(FIRST_STEPS_KEYS.coachAssigned),
});
