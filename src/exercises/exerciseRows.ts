import { byName } from '@/exercises/nameOrder';
import { dayLabel } from '@/foundation/language/days';
import { muscleLabels } from '@/foundation/language/exerciseWords';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { ExerciseSession } from '@/training-data/strength';

/** Only that many exercises ask the server for the history behind their trend. */
const MAX_HISTORIES = 12;

export interface ListedExercise {
  exercise: CatalogExercise;
  /** Oldest first. */
  sessions: readonly ExerciseSession[];
}

/** The exercises with a one-rep maximum, those trained last in front. */
export function onlyWithOneRm(
  oneRms: Readonly<Record<string, number | null>>,
  catalogById: ReadonlyMap<string, CatalogExercise>,
  sessions: ReadonlyMap<string, readonly ExerciseSession[]>,
): ListedExercise[] {
  const latest = (row: ListedExercise) => row.sessions.at(-1)?.date.getTime() ?? 0;
  return Object.keys(oneRms)
    .flatMap(id => {
      const exercise = catalogById.get(id);
      return exercise ? { exercise, sessions: sessions.get(id) ?? [] } : [];
    })
    .sort((a, b) => latest(b) - latest(a) || byName(a.exercise, b.exercise));
}

/**
 * The exercises whose trend needs the server's history, because they have fewer than two results of
 * their own.
 */
export function idsNeedingHistory(rows: readonly ListedExercise[]): string[] {
  return rows
    .filter(row => row.sessions.length < 2)
    .slice(0, MAX_HISTORIES)
    .map(row => row.exercise.id);
}

export function rowLine({ exercise, sessions }: ListedExercise): string {
  const last = sessions.at(-1);
  return [muscleLabels[exercise.primary_muscle], last && dayLabel(last.date)]
    .filter(Boolean)
    .join(' · ');
}
