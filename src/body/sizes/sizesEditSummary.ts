import { cmText, sideOf, slotLabel } from '@/body/sizes/girthSlots';
import type { BodySizesOp } from '@/body/sizes/sizeDays';
import { dateLong } from '@/foundation/language/days';
import { weightText } from '@/foundation/language/units';

/** An edit with everything that was typed: "5 мая: вес 72,4 кг, талия 80 см". */
export function sizesEditSummary(edit: BodySizesOp): string {
  const day = dateLong(edit.date);
  if (edit.kind === 'delete') return `Удаление размеров за ${day}`;
  const values = edit.kind === 'put' ? edit.patch : edit.day;
  const { weight_kg: weight, girths = [] } = values ?? {};
  const typed = [
    ...(weight === undefined ? [] : [weight === null ? 'без веса' : `вес ${weightText(weight)}`]),
    ...girths.map(({ point, side, cm }) => {
      const label = slotLabel({ point, side: sideOf({ side }) }).toLowerCase();
      return cm === null ? `${label} — пусто` : `${label} ${cmText(cm)} см`;
    }),
  ];
  return `${day}: ${typed.join(', ')}`;
}
