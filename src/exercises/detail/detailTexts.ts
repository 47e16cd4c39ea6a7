import {
  type CurrentMax,
  type OneRmChartState,
  maxAfterRemoval,
  type OneRmPoint,
} from '@/exercises/detail/oneRmHistory';
import { dateOf, dateShort, dayLabel, daysBetween } from '@/foundation/language/days';
import { captionMuscles, muscleLabels } from '@/foundation/language/exerciseWords';
import { NBSP, plainSpaces, weeksWord, TIMES_SIGN } from '@/foundation/language/russian';
import {
  formatWeight,
  massText,
  signedWeightText,
  weightNumber,
  weightUnit,
} from '@/foundation/language/units';
import type { CatalogExercise, OneRmEntry } from '@/records/workoutRecords';
import {
  type ExerciseSession,
  STRENGTH_WINDOW_WEEKS,
  type StrengthSet,
} from '@/training-data/strength';

/** The weeks that the page looks back on. */
export const STRENGTH_WINDOW_TEXT = weeksWord(STRENGTH_WINDOW_WEEKS);

export function setText({ weight, reps }: Pick<StrengthSet, 'weight' | 'reps'>): string {
  return `${formatWeight(weight)}${TIMES_SIGN}${reps}`;
}

export function figureLabel(exercise: CatalogExercise): string {
  const labels = captionMuscles(exercise)
    .slice(0, 3)
    .flatMap(muscle => muscleLabels[muscle]?.toLowerCase() ?? []);
  return plainSpaces(`Работают: ${labels.join(', ')}`);
}

export interface StatTile {
  label: string;
  value: string;
  /** Begins with a space unless it is empty. */
  unit: string;
  sub: string;
}

/** The narrow tile has no room for both a day and its year. */
const dayOrYear = (date: Date, now = new Date()): string =>
  daysBetween(date, now) < 365 ? dateShort(date) : String(date.getFullYear());

export function tilesOf(
  current: CurrentMax | null,
  best: ExerciseSession | null,
  growth: { delta: number; since: Date } | null,
): StatTile[] {
  const tiles: StatTile[] = [];
  if (current) {
    const source = current.manual ? 'вручную' : 'расчётный';
    tiles.push({
      label: '1ПМ',
      value: weightNumber(current.kg),
      unit: ` ${weightUnit()}`,
      sub: current.at ? `${source} · ${dayOrYear(current.at)}` : source,
    });
  }
  if (best) {
    tiles.push({
      label: 'Лучший подход',
      value: setText(best.bestSet),
      unit: '',
      sub: dayLabel(best.date),
    });
  }
  if (growth) {
    const [value = '', ...unit] = signedWeightText(growth.delta).split(NBSP);
    tiles.push({
      label: `За${NBSP}${STRENGTH_WINDOW_TEXT}`,
      value,
      unit: ` ${unit.join(NBSP)}`,
      sub: `с ${dateShort(growth.since)}`,
    });
  }
  return tiles;
}

/** Where the current maximum comes from. */
export function maxCaption(current: CurrentMax | null): string {
  if (!current) return 'пока не задан';
  const { manual, at, set } = current;
  const date = at && dateOf(at);
  if (manual) return date ? `записан вручную ${date}` : 'записан вручную';
  if (date && set) return `расчётный, по${NBSP}подходу ${setText(set)}, ${date}`;
  return date ? `расчётный, ${date}` : 'расчётный';
}

interface ChartFacts {
  state: OneRmChartState;
  isComputed: boolean;
  points: readonly OneRmPoint[];
  history: readonly OneRmEntry[] | undefined;
  loading: boolean;
  failed: boolean;
}

/** Stands in the place of the chart. `logging`: sets of the exercise are done in the running workout. */
export function noChartText(facts: ChartFacts, logging: boolean): string {
  const { state, isComputed, points, history, loading, failed } = facts;
  if (!isComputed) return 'В этом упражнении максимум не рассчитывается.';
  if (failed) return 'Не удалось загрузить тренировки.';
  if (loading) return 'Загрузка тренировок…';
  const [point] = points;
  if (state === 'one' && point) {
    const isOld = history?.some(
      ({ source, recorded_at }) => source !== 'manual' && Date.parse(recorded_at) < point.t,
    );
    if (point.manual) {
      return `График появится после ${isOld ? 'следующей' : 'первой'} тренировки с этим упражнением.`;
    }
    const time = isOld ? ` за ${STRENGTH_WINDOW_TEXT}` : '';
    return `Для графика нужны две тренировки с этим упражнением${time}.`;
  }
  if (logging) return 'Подходы этой тренировки появятся здесь, когда вы её завершите.';
  return state === 'old'
    ? `За ${STRENGTH_WINDOW_TEXT} подходов с весом в этом упражнении нет.`
    : 'Максимум рассчитывается по лучшему подходу с весом.';
}

export interface MaxRemovalFacts {
  history: readonly OneRmEntry[] | undefined;
  /** They tell which maximum takes its place. */
  sessions?: readonly ExerciseSession[];
  isComputed?: boolean;
}

/** What the removal of an entry changes; nothing to say unless it is the current maximum. */
export function maxRemovalNote(
  entry: OneRmEntry,
  { history, sessions = [], isComputed = true }: MaxRemovalFacts,
): string | null {
  if (history?.at(-1)?.id !== entry.id) return null;
  const next = maxAfterRemoval(entry, history, sessions);
  if (next) return `Текущим станет ${massText(next.kg)} от ${dateOf(next.at)}`;
  return `Других записей нет: максимум пропадёт${isComputed ? ' до первой тренировки' : ''}`;
}
