import { useCallback, useEffect, useMemo } from 'react';

import { parseDay } from '@/foundation/language/days';
import { lastAnswer } from '@/foundation/store/lastAnswer';
import { useInSight } from '@/foundation/store/useInSight';
import { useStore } from '@/foundation/store/useStore';
import { useToday } from '@/foundation/useToday';
import { onForeground } from '@/platform/appState';
import type { CatalogExercise, OneRmEntry, WorkoutListItem } from '@/records/workoutRecords';
import {
  cachedOneRmHistory,
  forgottenHistories,
  loadOneRmHistory,
} from '@/training-data/oneRmHistoryStore';
import {
  RECOVERY_MAX_REQUESTS,
  RECOVERY_WINDOW_DAYS,
  recentDoneWorkouts,
  recoveryRows,
} from '@/training-data/recovery';
import {
  exerciseSessions,
  STRENGTH_MAX_REQUESTS,
  STRENGTH_WINDOW_DAYS,
} from '@/training-data/strength';
import { useLoadRound, useSameList } from '@/training-data/useLoadRound';
import { cachedWorkout, loadWorkout } from '@/training-data/workoutDetailsStore';

export const DETAILS_RETRY_MS = 30_000;

const NOTHING: readonly WorkoutListItem[] = [];

type History = readonly WorkoutListItem[] | undefined;
type Catalog = ReadonlyMap<string, CatalogExercise>;

const sameVersion = (a: WorkoutListItem, b: WorkoutListItem) =>
  a.id === b.id && a.updated_at === b.updated_at;

/**
 * The whole workouts of a list as far as they are loaded; what failed is tried again. As long as the
 * list itself isn't known, it counts as loading.
 */
export function useWorkoutDetails(items: readonly WorkoutListItem[] | null | undefined) {
  const wanted = useSameList(items ?? NOTHING, sameVersion);
  const details = useSameList(wanted.flatMap(item => cachedWorkout(item) ?? []));
  const isUnknown = items === undefined;
  const lacks = details.length < wanted.length;
  const load = useCallback(() => Promise.allSettled(wanted.map(loadWorkout)), [wanted]);
  const { ended, again } = useLoadRound(lacks, load);
  const failed = lacks && ended;

  const whenDue = useInSight(retryDue);
  useEffect(() => (failed ? whenDue(again) : undefined), [failed, again, whenDue]);

  return {
    details,
    loading: isUnknown || (lacks && !ended),
    complete: !isUnknown && !lacks,
    failed,
  };
}

/**
 * Keeps the last result, because several screens ask and each would search years of history.
 * `_today` only makes a new day ask anew.
 */
const lastTwoWeeks = lastAnswer((history: readonly WorkoutListItem[], _today: string) =>
  recentDoneWorkouts(history, RECOVERY_WINDOW_DAYS, RECOVERY_MAX_REQUESTS),
);

function retryDue(again: () => void): () => void {
  const timer = setTimeout(again, DETAILS_RETRY_MS);
  const stopListening = onForeground(again);
  return () => {
    clearTimeout(timer);
    stopListening();
  };
}

/** How long each muscle worked in the last two weeks still needs. */
export function useRecentRecovery(history: History, catalogById: Catalog) {
  const today = useToday();
  const recent = history && lastTwoWeeks(history, today);
  const { details, loading, complete, failed } = useWorkoutDetails(recent);
  const rows = useMemo(
    () => recoveryRows(details, catalogById, parseDay(today)),
    [details, catalogById, today],
  );
  return { rows, loading, complete, failed, empty: recent?.length === 0 };
}

/** Exercise id → its sessions of the last eight weeks, oldest first. */
export function useStrengthSessions(history: History, catalogById: Catalog) {
  const recent = useMemo(
    () => history && recentDoneWorkouts(history, STRENGTH_WINDOW_DAYS, STRENGTH_MAX_REQUESTS),
    [history],
  );
  const { details, loading, complete } = useWorkoutDetails(recent);
  const sessions = useMemo(() => exerciseSessions(details, catalogById), [details, catalogById]);
  return { sessions, loading, complete, empty: recent?.length === 0 };
}

interface WantedHistory {
  exerciseId: string;
  oneRm: number | null;
}

const sameHistory = (a: WantedHistory, b: WantedHistory) =>
  a.exerciseId === b.exerciseId && a.oneRm === b.oneRm;

/** One-rep-max histories by exercise id, oldest entry first; an exercise without an answer is missing. */
export function useOneRmHistories(
  profileId: string | null,
  exerciseIds: readonly string[],
  oneRms: Readonly<Record<string, number | null>>,
) {
  const version = useStore(forgottenHistories, state => state.version);
  const wanted = useSameList(
    exerciseIds.map(exerciseId => ({ exerciseId, oneRm: oneRms[exerciseId] ?? null })),
    sameHistory,
  );
  const known = useSameList(
    wanted.map(({ exerciseId, oneRm }) =>
      profileId ? cachedOneRmHistory(profileId, exerciseId, oneRm) : undefined,
    ),
  );
  const missing = Boolean(profileId) && known.includes(undefined);
  const load = useCallback(async () => {
    if (!profileId) return;
    const unknown = wanted.filter(
      ({ exerciseId, oneRm }) => !cachedOneRmHistory(profileId, exerciseId, oneRm),
    );
    await Promise.all(
      unknown.map(({ exerciseId, oneRm }) => loadOneRmHistory(profileId, exerciseId, oneRm)),
    );
  }, [profileId, wanted]);
  const { ended } = useLoadRound(missing, load, version);
  const histories = useMemo(() => {
    const byId: Record<string, OneRmEntry[]> = {};
    wanted.forEach(({ exerciseId }, index) => {
      const items = known[index];
      if (items) byId[exerciseId] = items;
    });
    return byId;
  }, [wanted, known]);
  return { histories, loading: missing && !ended };
}
