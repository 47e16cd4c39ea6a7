import type { IntensityLevel } from '@/records/workoutRecords';
import type { ExerciseView, LocalWorkout, RestState, RestWindow } from '@/records/workoutTypes';
import { DEFAULT_INTENSITY, DEFAULT_REST_S } from '@/training-data/trainingMath';
import { roundRestWindow } from '@/training-data/workout/rounds';
import { supersetOf, supersetRestS } from '@/training-data/workout/supersets';

/** The window that a tick starts, from the views of all members of the superset, or of the entry alone. */
export function restTiming(
  views: ExerciseView[],
  fixedS: number | null | undefined,
): RestWindow | null {
  const withRest = views.length > 1 && views.find(view => view.local.superset_rest_s != null);
  const ranges = views.filter(view => !view.cardio).map(view => view.restRange);
  return timingForRanges(ranges, fixedS, withRest ? withRest.local.superset_rest_s : null);
}

/** The longest rest wins. A fixed or superset rest moves its window and keeps the width. */
export function timingForRanges(
  ranges: readonly (readonly [number, number])[],
  fixedS?: number | null,
  supersetS?: number | null,
): RestWindow | null {
  const [longest] = [...ranges].sort((a, b) => b[0] - a[0] || b[1] - a[1]);
  if (!longest) return null;
  const lo = fixedS ?? supersetS ?? longest[0];
  return lo > 0 ? { lo, hi: lo + Math.max(longest[1] - longest[0], 1) } : null;
}

/** The seconds to show beside an intensity level. */
export function restForLevel(
  level: IntensityLevel,
  overrideS: number | null | undefined,
  view?: ExerciseView | null,
): number {
  return (
    overrideS ?? (view?.level === level ? view.restRange[0] : DEFAULT_INTENSITY[level].rest_min_s)
  );
}

/**
 * Gives the stored rest as long as its set is still done in the active workout. A rest stored
 * without its window gets one.
 */
export function restoreRest(
  active: LocalWorkout | null | undefined,
  rest: RestState | null | undefined,
): RestState | null {
  if (!active || !rest || rest.workoutId !== active.id) return null;
  const entry = active.exercises.find(exercise => exercise.id === rest.workoutExerciseId);
  // When the exercise was replaced during the rest, the done set is in another entry, so all
  // entries are searched.
  const sets = active.exercises.flatMap(exercise => exercise.sets);
  if (!entry || !sets.some(set => set.id === rest.setId && set.completed_at)) return null;
  if (rest.base) return rest;

  const first = supersetOf(active, entry.id)?.members[0] ?? entry;
  const goal = first.intensity_source === 'user' ? null : first.goal?.level;
  const level = first.intensity_level ?? goal;
  const preset = level ? DEFAULT_INTENSITY[level] : null;
  const server = first.server?.intensity_level === first.intensity_level ? first.server : null;
  const window = {
    lo: server?.rest_min_s ?? preset?.rest_min_s ?? DEFAULT_REST_S.min,
    hi: server?.rest_max_s ?? preset?.rest_max_s ?? DEFAULT_REST_S.max,
  };
  return { ...rest, base: roundRestWindow(window, supersetRestS(active, entry.id)) };
}

export function runningWindow(rest: RestState): RestWindow | null {
  return rest.base ? { lo: rest.base.lo + rest.extraS, hi: rest.base.hi + rest.extraS } : null;
}

/** `startMs` is the moment at which the next set became due. */
export function stopRestAt(startMs: number, minutes: number | null | undefined): number | null {
  return minutes == null ? null : startMs + minutes * 60_000;
}

/** What the user typed as minutes and seconds. */
export function customRestSeconds(minutes: string, seconds: string): number | null {
  const digits = /^[0-9]{0,2}$/;
  if (!digits.test(minutes) || !digits.test(seconds) || Number(seconds) >= 60) return null;
  return Number(minutes) * 60 + Number(seconds) || null;
}
