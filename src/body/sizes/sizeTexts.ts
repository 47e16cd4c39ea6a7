import { pointLabel } from '@/body/sizes/girthPoints';
import { cmText, sideLabel, sideOf } from '@/body/sizes/girthSlots';
import { massText } from '@/foundation/language/units';
import type { BodySizesDay, GirthEntry } from '@/records/operationTypes';

const BY_COACH = '(тренер)';

const words = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' ');

const girthText = (girth: GirthEntry) =>
  words(
    pointLabel(girth.point),
    sideLabel(sideOf(girth), true),
    cmText(girth.cm),
    'см',
    girth.by_coach && BY_COACH,
  );

/** "80,5 кг · Бедро пр. 55,5 см (тренер)" */
export function valuesText({ weight_kg, weight_by_coach, girths }: BodySizesDay): string {
  const weight =
    weight_kg === null ? [] : [words(massText(weight_kg), weight_by_coach && BY_COACH)];
  return [...weight, ...girths.map(girthText)].join(' · ');
}
