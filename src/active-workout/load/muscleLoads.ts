import { type FigureFills, loadFills } from '@/foundation/figure/figureFills';
import { intensityBars } from '@/foundation/theme/intensityLook';
import type { Palette } from '@/foundation/theme/palettes';
import type { CatalogExercise, IntensityLevel } from '@/records/workoutRecords';

type Maybe<T> = T | null | undefined;

export interface LoadItem {
  exercise?: CatalogExercise | null;
  level: IntensityLevel | null;
  /** The sets that count: done ones of a workout, planned ones of a plan. */
  sets: number;
}

export interface MuscleLoad {
  muscle: string;
  level: IntensityLevel | null;
  sets: number;
  /** True when this is the main muscle of some exercise. */
  primary: boolean;
}

export const levelWords: Readonly<Record<IntensityLevel, string>> = {
  light: 'лёгкая',
  medium: 'средняя',
  heavy: 'тяжёлая',
};

/** The muscles that an exercise loads, the main one first. */
export function loadGroups(exercise: Maybe<CatalogExercise>): string[] {
  if (!exercise || exercise.primary_muscle === 'cardio') return [];
  const muscles = [exercise.primary_muscle, ...(exercise.secondary_muscles ?? [])];
  return muscles.filter(muscle => muscle !== 'cardio');
}

export function heavier(
  first: Maybe<IntensityLevel>,
  second: Maybe<IntensityLevel>,
): IntensityLevel | null {
  return (intensityBars(second) > intensityBars(first) ? second : first) ?? null;
}

/** A muscle that is the main one of some exercise shows only what it got as such. */
export function muscleLoads(items: readonly LoadItem[]): MuscleLoad[] {
  const main = new Map<string, MuscleLoad>();
  const others = new Map<string, MuscleLoad>();
  for (const { exercise, level, sets } of items) {
    loadGroups(exercise).forEach((muscle, place) => {
      const rows = place === 0 ? main : others;
      const row = rows.get(muscle);
      rows.set(muscle, {
        muscle,
        level: heavier(row?.level, level),
        sets: (row?.sets ?? 0) + sets,
        primary: place === 0,
      });
    });
  }
  const bySets = (a: MuscleLoad, b: MuscleLoad) => b.sets - a.sets;
  const onlyHelping = [...others.values()].filter(({ muscle }) => !main.has(muscle));
  return [...[...main.values()].sort(bySets), ...onlyHelping.sort(bySets)];
}

/** The figure takes every muscle of the exercises that have a level. */
export function loadItemFills(items: readonly LoadItem[], colors: Palette): FigureFills {
  const entries = items.flatMap(({ exercise, level }) =>
    level ? { groups: loadGroups(exercise), level } : [],
  );
  return loadFills(entries, colors);
}
