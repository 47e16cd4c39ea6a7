import { equipmentLabels, muscleFilters } from '@/foundation/language/exerciseWords';

export interface FilterChip {
  id: string;
  label: string;
  /** A separator stands before this chip. */
  divider?: boolean;
}

const CHIP_EQUIPMENT = [
  'barbell',
  'dumbbell',
  'machine',
  'cable',
  'bodyweight',
  'smith',
  'kettlebell',
  'ez_bar',
];

export const muscleChips: readonly FilterChip[] = muscleFilters.map(({ id, label }) => ({
  id,
  label,
}));

export const equipmentChips: readonly FilterChip[] = CHIP_EQUIPMENT.map(id => ({
  id,
  label: equipmentLabels[id] ?? id,
}));

/** The selected chips first, set off from the others. */
export function orderChips(
  chips: readonly FilterChip[],
  selected: readonly string[],
): Required<FilterChip>[] {
  const isOn = ({ id }: FilterChip) => selected.includes(id);
  const on = chips.filter(isOn);
  const off = chips.filter(chip => !isOn(chip));
  return [...on, ...off].map(chip => ({ ...chip, divider: on.length > 0 && chip === off[0] }));
}
