import { createWorkoutStorage } from '@/engine/sync/workoutStorageStore';
import { createWorkoutService, type WorkoutService } from '@/engine/workoutService';
import { DEFAULT_APP_SETTINGS } from '@/foundation/settings/appSettings';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { CatalogExercise, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { newExercise, newSet, newWorkout } from '@/training-data/workout/localWorkout';
import { createWorkoutDetailsStore } from '@/training-data/workoutDetailsStore';

import { DIARIES } from '../../simulation/people';
import { sampleHistoryRow } from './sampleHistoryRow';

const DIARY = 'diary';
const offline = () => Promise.reject(new Error('No connection'));

export const createHistoryRows = (count: number): WorkoutListItem[] =>
  Array.from({ length: count }, (_, index) => ({ ...sampleHistoryRow(index), profile_id: DIARY }));

const CATALOG: CatalogExercise[] = Array.from({ length: 150 }, (_, index) => ({
  id: `exercise-${index}`,
  slug: `exercise-${index}`,
  name: `Упражнение ${index}`,
  kind: 'weight_reps',
  primary_muscle: 'chest',
  equipment: 'barbell',
}));

export function workoutWith(exerciseCount: number, setCount: number): LocalWorkout {
  const exercises = Array.from({ length: exerciseCount }, (_, index) => {
    const entry = newExercise(`exercise-${index}`, index);
    const values = { actual_weight_kg: 60, actual_reps: 8 };
    const sets = Array.from({ length: setCount }, (__, place) => ({
      ...newSet(place + 1),
      ...values,
    }));
    return { ...entry, sets };
  });
  return { ...newWorkout(DIARY), exercises };
}

export interface Phone {
  service: WorkoutService;
  /** Keys written since the list was emptied. */
  written: string[];
}

/** The service on a phone that holds this diary and is offline. */
export function phoneWith(history: WorkoutListItem[], active: LocalWorkout | null): Phone {
  const disk = createMemoryDisk(
    new Map([
      [`vandelorix.workout.history.v1.${DIARY}`, JSON.stringify(history)],
      [`vandelorix.exercises.v1.${DIARY}`, JSON.stringify(CATALOG)],
      [`vandelorix.workout.active.v1.${DIARY}`, JSON.stringify(active)],
    ]),
  );
  const written: string[] = [];
  const service = createWorkoutService({
    storage: createWorkoutStorage({
      ...disk,
      set(key, value) {
        written.push(key);
        return disk.set(key, value);
      },
    }),
    server: {
      listExercises: offline,
      createExercise: offline,
      archiveExercise: offline,
      listTemplates: offline,
      listWorkouts: offline,
      listOneRms: offline,
      getWorkout: offline,
      putWorkout: offline,
      putCoachNote: offline,
      deleteWorkout: offline,
      resumeWorkout: offline,
      takeLead: offline,
    },
    clock: { now: () => Date.now(), after: () => () => undefined },
    details: createWorkoutDetailsStore(disk, offline),
    led: { getLed: () => null, askAboutLed: () => undefined },
    onTick: () => undefined,
    onRestDue: () => undefined,
    isTyping: () => false,
    onForeground: () => () => undefined,
    deletePulse: async () => undefined,
    onCoachPlan: () => undefined,
    onLost: () => undefined,
  });
  const settings = { ...DEFAULT_APP_SETTINGS, restTimerEnabled: true };
  service.configure({ settings, ready: true, update: () => undefined, goal: null });
  return { service, written };
}

/** Opens the diary and ends when the stored data is there. */
export function openPhoneDiary({ service }: Phone): Promise<void> {
  const { store } = service;
  return new Promise(done => {
    const stop = store.subscribe(() => {
      if (!store.get().ready) return;
      stop();
      done();
    });
    const [profile] = DIARIES;
    service.follow({
      token: 'token',
      account: 'user',
      profile: { ...profile, id: DIARY },
      canEdit: true,
      offline: true,
      diaries: [],
    });
  });
}
