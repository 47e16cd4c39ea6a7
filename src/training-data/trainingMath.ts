import { round } from '@/foundation/language/round';
import { parseDecimal } from '@/foundation/language/russian';
import type { IntensityLevel, IntensityPreset } from '@/records/workoutRecords';

export const DEFAULT_INTENSITY: Readonly<Record<IntensityLevel, Readonly<IntensityPreset>>> = {
  light: {
    target_percent_min: 40,
    target_percent_max: 60,
    target_sets_min: 3,
    target_sets_max: 5,
    target_reps_min: 15,
    target_reps_max: 20,
    rest_min_s: 30,
    rest_max_s: 90,
    recovery_days: 2,
  },
  medium: {
    target_percent_min: 60,
    target_percent_max: 75,
    target_sets_min: 3,
    target_sets_max: 5,
    target_reps_min: 8,
    target_reps_max: 12,
    rest_min_s: 90,
    rest_max_s: 180,
    recovery_days: 4,
  },
  heavy: {
    target_percent_min: 75,
    target_percent_max: 90,
    target_sets_min: 3,
    target_sets_max: 6,
    target_reps_min: 4,
    target_reps_max: 6,
    rest_min_s: 180,
    rest_max_s: 300,
    recovery_days: 7,
  },
};

export const intensityLabels: Readonly<Record<IntensityLevel, string>> = {
  light: 'Лёгкая',
  medium: 'Средняя',
  heavy: 'Тяжёлая',
};

/** Seconds of rest where neither an exercise nor a level gives a window. */
export const DEFAULT_REST_S = { min: 60, max: 120 } as const;
export const GUESS_PERCENT = { lightBelow: 60, mediumMax: 75 } as const;
export const GUESS_REPS = { lightFrom: 15, mediumFrom: 7 } as const;
export const MAX_CELL_VALUE = 1000;

type Maybe<T> = T | null | undefined;

/** The one-rep maximum in kg that a set of `reps` with `weight` kg suggests (Epley). */
export function estimateOneRm(weight: Maybe<number>, reps: Maybe<number>): number | null {
  if (!weight || !reps || !(weight > 0) || !(reps > 0)) return null;
  return round(reps === 1 ? weight : weight * (1 + reps / 30), 2);
}

/** The change from one estimate to a later one, to a tenth. */
export function oneRmChange(now: number, before: number): number {
  // Rounded to hundredths first, because the tiny error of a subtraction would decide which way a
  // half goes.
  return round(round(now - before, 2), 1);
}

export function percentOfOneRm(weight: Maybe<number>, oneRm: Maybe<number>): number | null {
  return weight && oneRm ? round((weight / oneRm) * 100, 0) : null;
}

export function weightForPercent(oneRm: Maybe<number>, percent: Maybe<number>): number | null {
  return oneRm && percent ? round((oneRm * percent) / 100, 1) : null;
}

/**
 * Guesses from the share of the one-rep maximum, or from the repetitions when it is unknown. Pass a
 * weight only for exercises of kind "weight_reps".
 */
export function guessIntensity(
  weight: Maybe<number>,
  reps: Maybe<number>,
  oneRm: Maybe<number>,
): IntensityLevel | null {
  const percent = percentOfOneRm(weight, oneRm);
  if (percent !== null) {
    if (percent < GUESS_PERCENT.lightBelow) return 'light';
    return percent <= GUESS_PERCENT.mediumMax ? 'medium' : 'heavy';
  }
  if (!reps || !(reps > 0)) return null;
  if (reps >= GUESS_REPS.lightFrom) return 'light';
  return reps >= GUESS_REPS.mediumFrom ? 'medium' : 'heavy';
}

export function effectiveIntensity(
  level: Maybe<IntensityLevel>,
  suggestion: Maybe<IntensityLevel>,
  goalLevel: Maybe<IntensityLevel>,
): IntensityLevel {
  return level ?? suggestion ?? goalLevel ?? 'medium';
}

/** A record is 1 % above the present maximum (`bar`), and half a kilogram at least. */
export function isNewRecord(candidate: Maybe<number>, bar: Maybe<number>): boolean {
  if (candidate == null || bar == null) return false;
  return candidate >= bar + Math.max(0.5, bar * 0.01);
}

export function restPhase(elapsed: number, lo: number, hi: number): 'running' | 'window' | 'over' {
  if (elapsed < lo) return 'running';
  return elapsed <= hi ? 'window' : 'over';
}

export function formatClock(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  const hours = Math.floor(whole / 3600);
  const minutes = Math.floor((whole % 3600) / 60);
  const rest = String(whole % 60).padStart(2, '0');
  return hours > 0 ? `${hours}:${String(minutes).padStart(2, '0')}:${rest}` : `${minutes}:${rest}`;
}

/** Without a colon the text is minutes: "1,5" → 90, "1:30" → 90. */
export function parseDuration(text: string): number | null {
  const typed = text.trim();
  if (!typed) return null;
  const seconds = typed.includes(':')
    ? typed.split(':').reduce((sum, part) => sum * 60 + Number(part), 0)
    : Math.round((parseDecimal(typed) ?? Number.NaN) * 60);
  return Number.isFinite(seconds) ? seconds : null;
}

export function parseNumber(text: string): number | null {
  const value = parseDecimal(text);
  return value === null ? null : Math.min(MAX_CELL_VALUE, Math.max(0, value));
}
