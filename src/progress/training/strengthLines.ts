import { NBSP, plural, typo, weeksWord } from '@/foundation/language/russian';
import { massText, signedWeightText } from '@/foundation/language/units';
import type { StrengthGrowthRow } from '@/progress/training/strengthGrowth';
import type { CatalogExercise } from '@/records/workoutRecords';
import {
  type ExerciseSession,
  STRENGTH_WINDOW_WEEKS,
  type TrendPoint,
} from '@/training-data/strength';

/** The window in words. */
export const STRENGTH_WINDOW = weeksWord(STRENGTH_WINDOW_WEEKS);

/** One exercise of the strength card. */
export interface StrengthLine {
  id: string;
  name: string;
  /** Its current one-rep maximum. */
  max: string;
  /** How much it has grown, or how often it was done. */
  figure: string;
  grown: boolean;
  record: boolean;
  points: readonly TrendPoint[];
}

export function growthLines(rows: readonly StrengthGrowthRow[], most: number): StrengthLine[] {
  return rows
    .filter(row => row.growth.delta > 0)
    .slice(0, most)
    .map(({ id, name, current, growth, points }) => ({
      id,
      name: typo(name),
      max: massText(current),
      figure: signedWeightText(growth.delta),
      grown: true,
      record: points.at(-1)?.record ?? false,
      points,
    }));
}

interface Trained {
  sessions: ReadonlyMap<string, readonly ExerciseSession[]>;
  oneRms: Readonly<Record<string, number | null>>;
  catalogById: ReadonlyMap<string, CatalogExercise>;
}

/** The exercises done most often, of equal ones those done last; they stand in while nothing has grown. */
export function frequentLines(
  { sessions, oneRms, catalogById }: Trained,
  most: number,
): StrengthLine[] {
  const last = (of: readonly ExerciseSession[]) => of.at(-1)?.date.getTime() ?? 0;
  return [...sessions]
    .filter(([id]) => oneRms[id] != null)
    .sort(([, a], [, b]) => b.length - a.length || last(b) - last(a))
    .slice(0, most)
    .map(([id, { length: times }]) => ({
      id,
      name: typo(catalogById.get(id)?.name ?? 'Упражнение'),
      max: massText(oneRms[id] ?? 0),
      figure: times + NBSP + plural(times, 'раз', 'раза', 'раз'),
      grown: false,
      record: false,
      points: [],
    }));
}

export function lineSpoken({ name, max, figure, record }: StrengthLine): string {
  const mark = record ? ', рекорд' : '';
  return `${name}: 1ПМ ${max}, за ${STRENGTH_WINDOW} ${figure}${mark}. Открыть упражнение`;
}

/** What the card says while no exercise has grown. */
export function noGrowthText(loading: boolean, candidates: number, failed = false): string {
  if (loading) return 'Загрузка…';
  if (failed) return typo('Рост силы посчитаем, когда будет связь.');
  return typo(
    candidates > 0
      ? `За ${STRENGTH_WINDOW} расчётный максимум не вырос.`
      : 'Для расчёта 1ПМ укажите вес и количество повторов.',
  );
}
