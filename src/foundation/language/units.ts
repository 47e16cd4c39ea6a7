import { round } from '@/foundation/language/round';
import { fixed1, formatRu, NBSP, parseDecimal, signed } from '@/foundation/language/russian';

/** Records hold kilograms and metres; this file turns them into what the person chose to read and back. */
export type UnitSystem = 'metric' | 'imperial';

export const UNIT_SYSTEMS: readonly UnitSystem[] = ['metric', 'imperial'];
export const KG_PER_LB = 0.45359237;
export const M_PER_MI = 1609.344;
export const MAX_WEIGHT_KG = 1000;
/** In shown kilometres or miles. */
export const DISTANCE_STEP = 0.5;
/** In shown units; the middle one is the default. */
export const WEIGHT_STEPS: Record<UnitSystem, readonly [number, number, number]> = {
  metric: [1, 2.5, 5],
  imperial: [2.5, 5, 10],
};
export const unitSystemLabels: Record<UnitSystem, string> = {
  metric: 'Килограммы, километры',
  imperial: 'Фунты, мили',
};
export const unitSystemShort: Record<UnitSystem, string> = {
  metric: `кг,${NBSP}км`,
  imperial: `lb,${NBSP}mi`,
};

type Amount = number | null | undefined;

let current: UnitSystem = 'metric';

export function setUnitSystem(system: UnitSystem) {
  current = system;
}

export function unitSystem(): UnitSystem {
  return current;
}

export function isUnitSystem(value: unknown): value is UnitSystem {
  return value === 'metric' || value === 'imperial';
}

export const weightUnit = (system = current) => (system === 'metric' ? 'кг' : 'lb');
export const distanceUnit = (system = current) => (system === 'metric' ? 'км' : 'mi');
export const weightHeader = (system = current) => (system === 'metric' ? 'Кг' : 'Lb');
export const distanceHeader = (system = current) => (system === 'metric' ? 'Км' : 'Mi');

/** The shortest form with a decimal comma, without thousands groups. */
export function formatPlain(value: number, digits = 2): string {
  return String(round(value, digits)).replace('.', ',').replace('-', '−');
}

export function kgToShown(kg: number, system = current): number {
  return system === 'metric' ? kg : kg / KG_PER_LB;
}

export function shownToKg(shown: number, system = current): number {
  return system === 'metric' ? shown : shown * KG_PER_LB;
}

export function shownWeight(kg: number, system = current): number {
  return round(kgToShown(kg, system), system === 'metric' ? 2 : 1);
}

export function weightToKg(shown: number, system = current): number {
  return round(shownToKg(shown, system), 2);
}

export function formatWeight(kg: Amount, system = current): string {
  return kg == null ? '—' : formatPlain(shownWeight(kg, system));
}

export function weightText(kg: Amount, system = current): string {
  return formatWeight(kg, system) + NBSP + weightUnit(system);
}

export function weightRangeText(a: number, b: number, system = current): string {
  const low = formatWeight(a, system);
  const high = formatWeight(b, system);
  return (low === high ? low : `${low}–${high}`) + NBSP + weightUnit(system);
}

/** A coarse value for suggestions: half kilograms or whole pounds. */
export function roughWeight(kg: number, system = current): string {
  return formatPlain(system === 'metric' ? round(kg * 2, 0) / 2 : round(kgToShown(kg, system), 0));
}

export function roughRangeText(a: number, b: number, system = current): string {
  return `${roughWeight(a, system)}–${roughWeight(b, system)}${NBSP}${weightUnit(system)}`;
}

export function weightNumber(kg: number, system = current, digits = 1): string {
  return formatRu(kgToShown(kg, system), digits);
}

export function massText(kg: number, system = current, digits = 1): string {
  return weightNumber(kg, system, digits) + NBSP + weightUnit(system);
}

export function signedWeightText(kg: number, system = current, digits = 1): string {
  return signed(kgToShown(kg, system), digits) + NBSP + weightUnit(system);
}

export function fixedWeight(kg: number, system = current): string {
  return fixed1(kgToShown(kg, system));
}

export function fixedWeightText(kg: number, system = current): string {
  return fixedWeight(kg, system) + NBSP + weightUnit(system);
}

const clampWeight = (kg: number) => Math.min(MAX_WEIGHT_KG, Math.max(0, kg));

export function parseWeight(text: string, system = current): number | null {
  const value = parseDecimal(text);
  return value === null ? null : clampWeight(weightToKg(value, system));
}

/** The shown step that belongs to an exercise's step in kilograms. */
export function shownWeightStep(stepKg: number, system = current): number {
  if (system === 'metric') return stepKg;
  return stepKg <= 1 ? 2.5 : 5;
}

export function snapWeight(kg: number, stepKg: number, system = current): number {
  const step = shownWeightStep(stepKg, system);
  return weightToKg(round(kgToShown(kg, system) / step, 0) * step, system);
}

/**
 * Moves a weight by `n` shown steps. Kilograms are moved as they are; pounds come from rounded
 * kilograms, so the first step only brings them onto the grid.
 */
export function stepWeight(kg: Amount, step: number, n: number, system = current): number {
  const start = kg == null ? 0 : shownWeight(kg, system);
  let shown = start + n * step;
  if (system === 'imperial') {
    const steps = start / step;
    const nearest = Math.round(steps);
    // Compared as it is shown: a weight of the grid is rounded twice on its way here.
    const onGrid = shownWeight(weightToKg(nearest * step, system), system) === start;
    const base = onGrid ? nearest : n > 0 ? Math.floor(steps) : Math.ceil(steps);
    shown = (base + n) * step;
  }
  return clampWeight(weightToKg(Math.max(0, shown), system));
}

export function stepText(step: number, system = current): string {
  return formatPlain(step) + NBSP + weightUnit(system);
}

export function volumeNumber(kg: number, system = current): string {
  return formatRu(round(kgToShown(kg, system), 0));
}

export function formatVolume(kg: number, system = current): string {
  if (system === 'imperial') {
    const pounds = kgToShown(kg, system);
    const shown = pounds >= 10_000 ? round(pounds / 100, 0) * 100 : round(pounds, 0);
    return `${formatRu(shown)}${NBSP}lb`;
  }
  if (kg >= 10_000) return `${formatRu(round(kg / 1000, 1))}${NBSP}т`;
  return `${formatRu(round(kg, 0))}${NBSP}кг`;
}

export function formatVolumeShort(kg: number, system = current): string {
  if (system === 'metric' && kg >= 1000) return `${formatRu(kg / 1000)}${NBSP}т`;
  return formatVolume(kg, system);
}

export function metersToShown(meters: number, system = current): number {
  return meters / (system === 'metric' ? 1000 : M_PER_MI);
}

export function shownToMeters(shown: number, system = current): number {
  return round(shown * (system === 'metric' ? 1000 : M_PER_MI), 0);
}

export function formatDistanceNumber(meters: number, system = current): string {
  return formatPlain(metersToShown(meters, system));
}

export function formatDistance(meters: Amount, system = current): string {
  if (!meters) return '—';
  if (system === 'metric' && meters < 1000) return `${formatRu(round(meters, 0))}${NBSP}м`;
  return formatRu(metersToShown(meters, system), 2) + NBSP + distanceUnit(system);
}

export function parseDistance(text: string, system = current): number | null {
  const value = parseDecimal(text);
  return value === null ? null : shownToMeters(Math.max(0, value), system);
}

export function stepDistance(meters: Amount, n: number, system = current): number {
  const start = meters == null ? 0 : round(metersToShown(meters, system), 2);
  return shownToMeters(Math.max(0, start + n * DISTANCE_STEP), system);
}

export function distanceStepText(system = current): string {
  return formatPlain(DISTANCE_STEP) + NBSP + distanceUnit(system);
}
