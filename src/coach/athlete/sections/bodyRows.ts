import { round } from '@/foundation/language/round';
import { num, signed, spaced } from '@/foundation/language/russian';
import type { Measurement } from '@/records/accountRecords';

interface BodyRow {
  label: string;
  value: string;
  /** Since the measurement before; null without a change. */
  change: string | null;
}

const VALUES = [
  ['Вес', 'weight_kg', 'кг'],
  ['Мышцы', 'skeletal_muscle_mass_kg', 'кг'],
  ['Жир', 'body_fat_percent', '%'],
] as const;

/** What the latest measurement says. In kilograms, whatever units the app is set to. */
export function bodyRows(measurements: readonly Measurement[]): BodyRow[] {
  const latest = measurements.at(-1);
  const before = measurements.at(-2);
  return VALUES.flatMap(([label, field, unit]) => {
    const value = latest?.[field];
    if (value == null) return [];
    const previous = before?.[field];
    const change = previous == null ? '0' : signed(value - previous);
    return [
      {
        label,
        value: `${spaced(num(round(value, 1)))} ${unit}`,
        change: change === '0' ? null : change,
      },
    ];
  });
}
