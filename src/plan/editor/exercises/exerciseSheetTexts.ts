import { levelWords } from '@/active-workout/load/muscleLoads';
import { loadColor } from '@/foundation/figure/figureFills';
import { isCardio } from '@/foundation/language/exerciseWords';
import { NBSP, setsWord, nowrapRanges } from '@/foundation/language/russian';
import { weightRangeText } from '@/foundation/language/units';
import { INTENSITY_LEVELS } from '@/foundation/theme/intensityLook';
import type { Palette } from '@/foundation/theme/palettes';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import {
  durationRange,
  formatRange,
  levelReps,
  repsRange,
  zoneKg,
} from '@/training-data/planEntries';
import { DEFAULT_INTENSITY, formatClock } from '@/training-data/trainingMath';

/** What each intensity would mean for the exercise. */
export function levelDetails(
  exercise: CatalogExercise | undefined,
  oneRm: number | null,
  colors: Palette,
) {
  const details = INTENSITY_LEVELS.map(level => {
    const { target_percent_min, target_percent_max } = DEFAULT_INTENSITY[level];
    const reps = `${levelReps(level).join('–')}${NBSP}повторов`;
    const zone = zoneKg(level, exercise, oneRm);
    const detail = {
      hint: zone ? `${reps} · ${weightRangeText(...zone)}` : reps,
      zone: `${target_percent_min}–${target_percent_max}%`,
      color: loadColor(level, colors),
    };
    return [level, detail] as const;
  });
  return Object.fromEntries(details);
}

/** What another exercise takes over: "План остаётся: 3 подхода · 8–12 повторов · средняя" */
export function keptPlanText(
  entry: LocalWorkoutExercise,
  exercise: CatalogExercise | undefined,
): string {
  const parts = [`${entry.sets.length}${NBSP}${setsWord(entry.sets.length)}`];
  if (isCardio(exercise?.kind)) {
    const time = durationRange(entry);
    if (time) parts.push(formatRange(time, formatClock));
  } else {
    const reps = repsRange(entry);
    if (reps) parts.push(`${formatRange(reps)}${NBSP}повторов`);
    if (entry.intensity_level) parts.push(levelWords[entry.intensity_level]);
  }
  return nowrapRanges(`План остаётся: ${parts.join(' · ')}`);
}
