import { parseDecimal } from '@/foundation/language/russian';
import { kgToShown, type UnitSystem, weightToKg } from '@/foundation/language/units';
import { membersOf, parseStored } from '@/foundation/store/storedValue';

export { WEIGHT_STEPS as STEP_CHIPS } from '@/foundation/language/units';

/** Place of 2.5 kg or 5 lb among the chips. Choosing it stores no own step. */
export const DEFAULT_CHIP = 1;
export const STEP_MIN_KG = 0.25;
export const STEP_MAX_KG = 50;

const TOLERANCE = 1e-9;

/** By exercise id, in kilograms. */
export type WeightSteps = Readonly<Record<string, number>>;
/** Null stands for back to no own step. */
type StepChanges = Readonly<Record<string, number | null>>;

export function shownStep(kg: number, units: UnitSystem): number {
  if (units === 'metric') return kg;
  return Math.max(0.25, Math.round(kgToShown(kg, units) * 4) / 4);
}

/** A typed own step in kilograms, or null when it cannot be one. */
export function parseStep(text: string, units: UnitSystem): number | null {
  const value = parseDecimal(text);
  if (value === null || value <= 0) return null;
  const kg = weightToKg(value, units);
  return kg >= STEP_MIN_KG - TOLERANCE && kg <= STEP_MAX_KG + TOLERANCE ? kg : null;
}

export function mergeSteps(steps: WeightSteps, pending: StepChanges): WeightSteps {
  const merged = Object.entries({ ...steps, ...pending }).filter(([, kg]) => kg !== null);
  return Object.fromEntries(merged) as WeightSteps;
}

interface WeightStepsCache {
  steps: WeightSteps;
  pending: StepChanges;
}

export function parseStoredSteps(text: string | null | undefined): WeightStepsCache | null {
  return stepsFromStored(parseStored(text));
}

export function stepsFromStored(stored: unknown): WeightStepsCache | null {
  if (stored === null) return null;
  const { steps, pending } = membersOf(stored);
  const isStep = (kg: unknown) => Number.isFinite(kg);
  return {
    steps: kept(steps, isStep) as WeightSteps,
    pending: kept(pending, kg => kg === null || isStep(kg)) as StepChanges,
  };
}

function kept(value: unknown, test: (kg: unknown) => boolean) {
  return Object.fromEntries(Object.entries(membersOf(value)).filter(([, kg]) => test(kg)));
}
