import { POINT_IDS } from '@/body/sizes/girthPoints';
import {
  cmText,
  type GirthSlot,
  parseCm,
  shownPoints,
  slotKey,
  slotLabel,
  slotsOf,
} from '@/body/sizes/girthSlots';
import { girthOf } from '@/body/sizes/sizeDays';
import { girthSeries, type SizePoint, weightSeries } from '@/body/sizes/sizeSeries';
import { timeOfDay } from '@/foundation/language/dayAndTime';
import { dateOf } from '@/foundation/language/days';
import { weightNumber, weightToKg, weightUnit } from '@/foundation/language/units';
import type { Measurement } from '@/records/accountRecords';
import type { BodySizesDay } from '@/records/operationTypes';

export const ALL_SLOTS: readonly GirthSlot[] = slotsOf(POINT_IDS, true);
export const WEIGHT_KEY = 'weight';

/** What a diary knows of one field on one day. */
interface DayField {
  key: string;
  /** Null for the weight. */
  slot: GirthSlot | null;
  label: string;
  stored: { v: number; byCoach: boolean; at: string | null | undefined } | null;
  /** The latest value of an earlier day. */
  previous: SizePoint | null;
}

/** A known field with the text that stands in it. */
export interface SheetField extends DayField {
  text: string;
  changed: boolean;
  /** Kilograms or centimetres; null removes the value, NaN is none. */
  value: number | null;
}

export const fieldValueText = ({ slot }: Pick<DayField, 'slot'>, value: number): string =>
  slot ? cmText(value) : weightNumber(value);

const lastBefore = (series: readonly SizePoint[], date: string) =>
  series.findLast(point => point.date < date) ?? null;

/** The weight, then every slot. */
export function fieldsForDay(
  days: readonly BodySizesDay[],
  measurements: readonly Measurement[],
  date: string,
): DayField[] {
  const day = days.find(({ measured_on }) => measured_on === date);
  const kg = day?.weight_kg ?? null;
  const weight: DayField = {
    key: WEIGHT_KEY,
    slot: null,
    label: 'Вес',
    stored:
      kg === null
        ? null
        : { v: kg, byCoach: day?.weight_by_coach === true, at: day?.weight_updated_at },
    previous: lastBefore(weightSeries(days, measurements), date),
  };
  const girths = ALL_SLOTS.map((slot): DayField => {
    const girth = girthOf(day, slot);
    return {
      key: slotKey(slot),
      slot,
      label: slotLabel(slot),
      stored: girth
        ? { v: girth.cm, byCoach: girth.by_coach === true, at: girth.updated_at }
        : null,
      previous: lastBefore(girthSeries(days, slot), date),
    };
  });
  return [weight, ...girths];
}

export type TypedTexts = Readonly<Record<string, string>>;

const printedStored = (field: DayField) =>
  field.stored ? fieldValueText(field, field.stored.v) : '';

/** The stored text typed back is no input: else it would replace what others store there later. */
export function typedTextsAfterInput(
  typed: TypedTexts,
  known: readonly DayField[],
  key: string,
  text: string,
): TypedTexts {
  const { [key]: _, ...others } = typed;
  const isBack = known.some(field => field.key === key && printedStored(field) === text);
  return isBack ? others : { ...others, [key]: text };
}

export function applyTypedTexts(known: readonly DayField[], typed: TypedTexts): SheetField[] {
  return known.map(field => {
    const stored = printedStored(field);
    const text = typed[field.key] ?? stored;
    const changed = text !== stored;
    return { ...field, text, changed, value: valueOf(field, text, changed) };
  });
}

function valueOf({ slot, stored }: DayField, text: string, changed: boolean): number | null {
  if (!changed) return stored?.v ?? null;
  if (slot) return parseCm(text);
  return text.trim() ? weightToKg(Number(text.trim().replace(',', '.'))) : null;
}

interface Choice {
  /** Every point is shown. */
  all: boolean;
  bothSides: boolean;
  sides: Readonly<Record<string, string>>;
}

export function visibleFields(
  fields: readonly SheetField[],
  days: readonly BodySizesDay[],
  { all, bothSides, sides }: Choice,
): SheetField[] {
  const usual = shownPoints(days);
  return fields.filter(({ slot, stored, changed }) => {
    if (!slot || changed) return true;
    const { point, side } = slot;
    const isChosen = side === 'none' || bothSides || side === (sides[point] ?? 'right');
    return (all || usual.includes(point)) && (isChosen || stored !== null);
  });
}

export const labelWithUnit = ({ slot, label }: SheetField): string =>
  `${label}, ${slot ? 'см' : weightUnit()}`;

/**
 * What becomes of the stored value, and whose it is. `owner`: who writes this diary besides the
 * coach.
 */
export function storedValueNote(field: SheetField, owner: string): string | null {
  const { stored, text, changed } = field;
  if (!stored) return null;
  const written = stored.at ? `Записано ${timeOfDay(stored.at)}` : 'Записано';
  const fate = changed ? (text.trim() ? 'Заменит значение' : 'Удалит значение') : written;
  return [fate, stored.byCoach ? 'тренер' : owner, fieldValueText(field, stored.v)].join(' · ');
}

export function previousText(field: SheetField): string {
  const { previous } = field;
  if (!previous) return 'первый замер';
  return `было ${fieldValueText(field, previous.v)} · ${dateOf(previous.date)}`;
}
