import { fieldValueText, type SheetField, WEIGHT_KEY } from '@/body/sizes/sheet/fieldsForDay';
import { isJump } from '@/body/sizes/sizeSeries';
import { dateOf } from '@/foundation/language/days';
import { massText } from '@/foundation/language/units';

export interface FieldMessage {
  /** Of the field. */
  key: string;
  text: string;
}

const MIN_KG = 20;
const MAX_KG = 400;

function isValid({ slot, text, value }: SheetField): boolean {
  if (value === null) return true;
  if (!Number.isFinite(value) || !/^\d+([.,]\d+)?$/.test(text.trim())) return false;
  return slot !== null || (value >= MIN_KG && value <= MAX_KG);
}

const rangeText = ({ slot, label }: SheetField) =>
  slot ? `${label} · от 10 до 250 см` : `${label} · от ${massText(MIN_KG)} до ${massText(MAX_KG)}`;

function jumpOf(field: SheetField): FieldMessage[] {
  const { key, slot, label, value, previous } = field;
  if (value === null || !previous || !isJump(previous.v, value, slot === null)) return [];
  const before = `${fieldValueText(field, previous.v)} за ${dateOf(previous.date)}`;
  return [{ key, text: `${label} · было ${before}, стало ${fieldValueText(field, value)}` }];
}

/** Checks all fields, also those that are not shown, up to the first wrong one. */
export function checkFields(fields: readonly SheetField[]) {
  const changed = fields.filter(field => field.changed);
  const wrong = changed.find(field => !isValid(field));
  if (wrong) return { wrong: { key: wrong.key, text: rangeText(wrong) } };
  const girths = changed.filter(({ slot }) => slot !== null);
  return {
    wrong: null,
    /** Undefined while the weight is untouched. */
    weight: changed.find(({ key }) => key === WEIGHT_KEY)?.value,
    /** By slot, what was changed. */
    girths: Object.fromEntries(girths.map(({ key, value }) => [key, value])),
    /** Values so far from the last ones that they may be slips. */
    jumps: changed.flatMap(jumpOf),
  };
}
