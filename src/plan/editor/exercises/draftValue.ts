import { parseDecimal } from '@/foundation/language/russian';

export interface ValueLimits {
  min: number;
  max: number;
  /** The value may be missing. */
  nullable?: boolean;
}

const within = (value: number, { min, max }: ValueLimits) =>
  Math.round(Math.min(max, Math.max(min, value)) * 100) / 100;

/** What a typed text stands for; undefined when it can't be taken. */
export function draftValue(text: string, limits: ValueLimits): number | null | undefined {
  const value = parseDecimal(text);
  if (value === null) return limits.nullable ? null : undefined;
  return within(value, limits);
}

/** One press of minus or plus. An empty value begins at the lowest one. */
export function steppedValue(
  value: number | null,
  direction: 1 | -1,
  step: number,
  limits: ValueLimits,
): number {
  return within(value === null ? limits.min : value + direction * step, limits);
}
