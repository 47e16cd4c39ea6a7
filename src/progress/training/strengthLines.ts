import { NBSP, plural, typo, weeksWord } from '@/foundation/language/russian';
import { massText, signedWeightText } from '@/foundation/language/units';
import type { StrengthFacts, StrengthGrowthRow } from '@/progress/training/strengthGrowth';
import { type ExerciseSession, STRENGTH_WINDOW_WEEKS } from '@/training-data/strength';

/** The window in words. */
export const STRENGTH_WINDOW = weeksWord(STRENGTH_WINDOW_WEEKS);

/** One exercise of the strength card: how much it has grown, or how often it was done. */
export interface StrengthLine extends Omit<StrengthGrowthRow, 'growth'> {
  growth?: StrengthGrowthRow['growth'];
  times?: number;
}

export const growthLines = (rows: readonly StrengthGrowthRow[], most: number): StrengthLine[] =>
  rows.filter(({ growth }) => growth.delta > 0).slice(0, most);

/** The exercises done most often, of equal ones those done last; they stand in while nothing has grown. */
export function frequentLines(
  { sessions, oneRms, catalogById }: Omit<StrengthFacts, 'histories'>,
  most: number,
): StrengthLine[] {
  const last = (of: readonly ExerciseSession[]) => of.at(-1)?.date.getTime() ?? 0;
  return [...sessions]
    .filter(([id]) => oneRms[id] != null)
    .sort(([, a], [, b]) => b.length - a.length || last(b) - last(a))
    .slice(0, most)
    .map(([id, { length: times }]) => ({
      id,
      name: catalogById.get(id)?.name ?? 'Упражнение',
      current: oneRms[id] ?? 0,
      times,
      points: [],
    }));
}

export function lineTexts({ name, current, growth, times = 0, points }: StrengthLine) {
  const max = massText(current);
  const figure = growth
    ? signedWeightText(growth.delta)
    : times + NBSP + plural(times, 'раз', 'раза', 'раз');
  const isRecord = points.at(-1)?.record === true;
  const told = `за ${STRENGTH_WINDOW} ${figure}${isRecord ? ', рекорд' : ''}`;
  const spoken = `${typo(name)}: 1ПМ ${max}, ${told}. Открыть упражнение`;
  return { max, figure, isRecord, spoken };
}

/** Over the exercises done most often. `isOwn`: the reader has done them. */
export const frequentText = (isOwn: boolean): string =>
  typo(
    `За ${STRENGTH_WINDOW} расчётный максимум не вырос. ` +
      (isOwn ? 'Чаще всего вы делали:' : 'Чаще всего в тренировках:'),
  );

/** What the card says while no exercise has grown; a maximum may be older than the window. */
export function noGrowthText(
  loading: boolean,
  oneRms: StrengthFacts['oneRms'],
  failed = false,
): string {
  if (loading) return 'Загрузка…';
  if (failed) return typo('Рост силы посчитаем, когда будет связь.');
  return typo(
    Object.keys(oneRms).length > 0
      ? `За ${STRENGTH_WINDOW} расчётный максимум не вырос.`
      : 'Для расчёта 1ПМ укажите вес и количество повторов.',
  );
}
