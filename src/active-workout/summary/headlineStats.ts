import type { HeroStat } from '@/active-workout/summary/SummaryHero';
import { formatRu, plural } from '@/foundation/language/russian';
import { distanceUnit, metersToShown, volumeNumber, weightUnit } from '@/foundation/language/units';
import type { PulseUpload } from '@/records/operationTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { workoutSeconds } from '@/training-data/weekStreak';
import { plannedSetCount } from '@/training-data/workout/localWorkout';
import { workoutTotals } from '@/training-data/workout/workoutTotals';

const PULSE = { key: 'pulse', label: 'ср. пульс, уд/мин' } as const;

/** What the summary shows first: how much, how long, how many sets. */
export function headlineStats(
  workout: LocalWorkout,
  catalogById: ReadonlyMap<string, CatalogExercise>,
) {
  const { volume, sets, cardioMeters } = workoutTotals(workout, catalogById);
  const stats: HeroStat[] = [];
  if (volume > 0) {
    const label = `объём, ${weightUnit()}`;
    stats.push({ key: 'volume', value: volumeNumber(volume), label });
  } else if (cardioMeters > 0) {
    const value = formatRu(metersToShown(cardioMeters), 2);
    stats.push({ key: 'distance', value, label: distanceUnit() });
  }
  const seconds = workoutSeconds(workout);
  if (seconds !== null) {
    const minutes = Math.round(seconds / 60);
    const label = plural(minutes, 'минута', 'минуты', 'минут');
    stats.push({ key: 'minutes', value: formatRu(minutes), label });
  }
  const planned = plannedSetCount(workout.exercises);
  return { stats, done: sets, planned: Math.max(planned, sets) };
}

/** What the watch adds. A trace that is still to come has its place already. */
export function watchStats(trace: PulseUpload | null | undefined, isAwaited = false): HeroStat[] {
  if (!trace && isAwaited) return [{ ...PULSE, value: '—' }];
  if (!trace || trace.samples.length === 0) return [];
  const beats = trace.samples.reduce((total, [, bpm]) => total + bpm, 0);
  const mean = formatRu(Math.round(beats / trace.samples.length));
  const stats: HeroStat[] = [{ ...PULSE, value: mean }];
  if (trace.kcal) {
    stats.push({ key: 'energy', value: `≈ ${formatRu(trace.kcal)}`, label: 'всего, ккал' });
  }
  return stats;
}
