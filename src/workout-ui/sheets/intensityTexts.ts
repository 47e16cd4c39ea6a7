import { NBSP, plural, typo, rangeText } from '@/foundation/language/russian';
import { weightText } from '@/foundation/language/units';
import type { IntensityLevel } from '@/records/workoutRecords';
import type { ExerciseView } from '@/records/workoutTypes';
import { DEFAULT_INTENSITY, formatClock } from '@/training-data/trainingMath';
import { oneRmToday } from '@/training-data/workout/cardTexts';

const ACCUSATIVE: Readonly<Record<IntensityLevel, string>> = {
  light: 'лёгкую',
  medium: 'среднюю',
  heavy: 'тяжёлую',
};

const repsText = (low: number, high: number) =>
  rangeText(low, high) + NBSP + plural(high, 'повтор', 'повтора', 'повторов');

/** Why the sheet names this level: "Похоже на среднюю: 8–10 повторов при 65–72% от 1ПМ 100 кг." */
export function explanation(view: ExerciseView, level: IntensityLevel): string {
  const head = `Похоже на${NBSP}${ACCUSATIVE[level]}: `;
  const done = view.rows.filter(
    row => row.done && row.workingNumber !== null && (row.set.actual_reps ?? 0) > 0,
  );
  if (done.length === 0) {
    const { target_reps_min, target_reps_max } = DEFAULT_INTENSITY[level];
    return `${head}${repsText(target_reps_min, target_reps_max)}.`;
  }
  const counts = done.map(row => row.set.actual_reps ?? 0);
  const reps = repsText(Math.min(...counts), Math.max(...counts));
  const { oneRm } = oneRmToday(view);
  const percents = oneRm
    ? done
        .map(row => Math.round(((row.set.actual_weight_kg ?? 0) / oneRm) * 100))
        .filter(percent => percent > 0)
    : [];
  if (percents.length === 0) return `${head}${reps}.`;
  const load = rangeText(Math.min(...percents), Math.max(...percents));
  return `${head}${reps} при ${load}% от\u00A01ПМ ${weightText(oneRm)}.`;
}

export function rangesHint(level: IntensityLevel, restS: number): string {
  const preset = DEFAULT_INTENSITY[level];
  const reps = `${preset.target_reps_min}–${preset.target_reps_max}${NBSP}повторов`;
  const sets = `${preset.target_sets_min}–${preset.target_sets_max}${NBSP}подходов`;
  return typo(`${reps} · ${sets} · отдых ${formatClock(restS)}`);
}

export function rangesZone(level: IntensityLevel): string {
  const { target_percent_min, target_percent_max } = DEFAULT_INTENSITY[level];
  return `${target_percent_min}–${target_percent_max}%`;
}
