import {
  intervals,
  type PulseInterval,
  type PulseSpan,
} from '@/active-workout/pulse/pulseAnalysis';
import type { PulseUpload } from '@/records/operationTypes';
import type { CatalogExercise, SetRecord } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';

/** A labelled stretch of a chart. */
export interface ChartMarker extends PulseSpan {
  label: string;
  selected: boolean;
}

interface PulseSetSpan extends PulseSpan {
  set: SetRecord;
  /** Its place among all sets of the exercise, from 1. */
  number: number;
}

export interface PulseExerciseSpan extends PulseSpan {
  name: string;
  sets: PulseSetSpan[];
}

interface TimedWorkout {
  span: PulseSpan;
  phases: PulseInterval[];
  exercises: PulseExerciseSpan[];
}

/** The server's answer, with an empty list for each that it lacks. */
export function traceWithDefaults(answer: Partial<PulseUpload> | null | undefined): PulseUpload {
  return {
    samples: answer?.samples ?? [],
    phases: answer?.phases ?? [],
    kcal: answer?.kcal ?? 0,
  };
}

/** Minutes and seconds; an hour and a quarter is 75:00. */
export function clock(ms: number): string {
  const seconds = Math.max(0, Math.floor(ms / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

export const elapsedRangeText = ({ start, end }: PulseSpan, from: number): string =>
  `${clock(start - from)} – ${clock(end - from)}`;

/** Lays a workout over its heart-rate trace. */
export function workoutTimeline(
  trace: PulseUpload,
  workout: Pick<LocalWorkout, 'started_at' | 'finished_at' | 'exercises'>,
  catalogById: ReadonlyMap<string, CatalogExercise>,
): TimedWorkout {
  const span = spanOf(trace, workout);
  const phases = intervals(trace, span);
  const exercises = workout.exercises.flatMap(entry => {
    const sets = timedSets(entry, phases);
    const start = sets[0]?.start;
    if (start === undefined) return [];
    const name = catalogById.get(entry.exercise_id)?.name ?? 'Упражнение';
    return { name, sets, start, end: Math.max(...sets.map(({ end }) => end)) };
  });
  return { span, phases, exercises: exercises.sort(byStart) };
}

const byStart = (a: PulseSpan, b: PulseSpan) => a.start - b.start;

function spanOf(
  { samples, phases }: PulseUpload,
  workout: Pick<LocalWorkout, 'started_at' | 'finished_at'>,
): PulseSpan {
  const known = (times: (number | undefined)[]) =>
    times.flatMap(time => (time === undefined || Number.isNaN(time) ? [] : time));
  const instant = (text: string | null) => (text ? Date.parse(text) : undefined);
  const start = Math.min(...known([samples[0]?.[0], instant(workout.started_at), phases[0]?.at]));
  const ends = known([samples.at(-1)?.[0], instant(workout.finished_at), phases.at(-1)?.at]);
  return { start, end: Math.max(start + 1, ...ends) };
}

function timedSets(
  { sets }: Pick<LocalWorkoutExercise, 'sets'>,
  phases: readonly PulseInterval[],
): PulseSetSpan[] {
  const timed = sets.flatMap((set, index) => {
    if (!set.completed_at) return [];
    const done = Date.parse(set.completed_at);
    const own = phases.filter(phase => phase.set === set.id);
    const start = own[0]?.start ?? done;
    const end = own.at(-1)?.end ?? done;
    return { set, number: index + 1, start, end };
  });
  return timed.sort(byStart);
}

/** Numbered like the list of exercises; none reaches into the next one. */
export function exerciseMarkers(
  { exercises, span }: TimedWorkout,
  selected: number,
): ChartMarker[] {
  return exercises.map(({ start, end }, index) => ({
    start,
    end: Math.min(end, exercises[index + 1]?.start ?? span.end),
    label: String(index + 1),
    selected: index === selected,
  }));
}

export function setMarkers(
  { sets }: Pick<PulseExerciseSpan, 'sets'>,
  selected: number,
): ChartMarker[] {
  return sets.map(({ start, end, number }, index) => ({
    start,
    end,
    label: sets.length > 4 ? String(number) : `Подход ${number}`,
    selected: index === selected,
  }));
}
