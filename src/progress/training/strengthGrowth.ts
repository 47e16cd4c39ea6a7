import type { CatalogExercise, OneRmEntry } from '@/records/workoutRecords';
import { growthOf, strengthCandidates, trendPoints } from '@/training-data/strength';
import type { ExerciseSession, StrengthGrowth, TrendPoint } from '@/training-data/strength';

export interface StrengthGrowthRow {
  /** Exercise id. */
  id: string;
  name: string;
  /** Current one-rep maximum, kg. */
  current: number;
  growth: StrengthGrowth;
  /** There is an earlier result, so that the maximum can be said to have stood still. */
  compared: boolean;
  points: TrendPoint[];
}

export interface StrengthGrowthInputs {
  sessions: ReadonlyMap<string, readonly ExerciseSession[]>;
  histories: Readonly<Record<string, readonly OneRmEntry[]>>;
  oneRms: Readonly<Record<string, number>>;
  catalogById: ReadonlyMap<string, CatalogExercise>;
}

/** The exercises that grew most in front; of equal ones the heavier, then the one trained last. */
export function strengthGrowthRows(
  { sessions, histories, oneRms, catalogById }: StrengthGrowthInputs,
  since: Date,
  candidates = strengthCandidates(sessions, oneRms),
): StrengthGrowthRow[] {
  return candidates
    .flatMap(id => {
      const growth = growthOf(histories[id], since);
      if (!growth) return [];
      return {
        id,
        name: catalogById.get(id)?.name ?? 'Упражнение',
        current: oneRms[id] ?? 0,
        growth,
        compared: growth.baseline || (sessions.get(id)?.length ?? 0) > 1,
        points: trendPoints(sessions.get(id), histories[id], since),
      };
    })
    .sort((a, b) => b.growth.delta - a.growth.delta || b.current - a.current);
}
