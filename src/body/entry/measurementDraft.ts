import {
  bodyParts,
  type MeasurementField,
  otherFields,
  primaryFields,
  segmentId,
} from '@/body/entry/measurementFields';
import { dayKey, isDayKey, parseDay } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import {
  formatPlain,
  kgToShown,
  shownToKg,
  shownWeight,
  unitSystem,
  type UnitSystem,
  weightToKg,
  weightUnit,
} from '@/foundation/language/units';
import type {
  MetricKey,
  Tissue,
  ReportSegment,
  BodyMetrics,
  ExtractedReport,
  ManualMeasurement,
} from '@/records/accountRecords';

/** An unsaved measurement as typed: texts by the ids of the fields and segments. */
export type MeasurementDraft = Readonly<Record<string, string>>;

const TISSUES: readonly Tissue[] = ['muscle', 'fat'];
export const MAX_SEGMENT = 9999.99;
const ALL_FIELDS = [...primaryFields, ...otherFields];
const SEGMENT_IDS = bodyParts.flatMap(part => TISSUES.map(tissue => segmentId(part, tissue)));

const withPoint = (text = '') => text.trim().replace(',', '.');

/** Undefined for an empty text, NaN for one that is no number. */
function typedNumber(text: string | undefined): number | undefined {
  const plain = withPoint(text);
  if (!plain) return undefined;
  return /^\d*\.?\d+$/.test(plain) ? Number(plain) : Number.NaN;
}

function readField(draft: MeasurementDraft, field: MeasurementField): number | undefined {
  const typed = typedNumber(draft[field.id]);
  if (typed === undefined) return undefined;
  if (!Number.isFinite(typed)) throw new Error(`Введите число в поле «${field.label}»`);
  const value = field.mass ? weightToKg(typed) : typed;
  if (isImpossible(value, field)) throw new Error(rangeError(field));
  return value;
}

const isImpossible = (value: number, { min, max }: MeasurementField) => value < min || value > max;

/** The form's message for the first value that is out of range; null when there is none. */
export function metricsError(
  metrics: Readonly<Partial<Record<MetricKey, number | null>>>,
): string | null {
  const field = ALL_FIELDS.find(one => {
    const value = metrics[one.payloadKey];
    return value != null && isImpossible(value, one);
  });
  return field ? rangeError(field) : null;
}

/** The limits are rounded so that the check accepts both. */
function rangeError({ min, max, mass, rangeError: text = '' }: MeasurementField): string {
  if (!mass) return text;
  const steps = unitSystem() === 'metric' ? 10 : 1;
  const from = Math.ceil(kgToShown(min) * steps - 1e-9) / steps;
  const to = Math.floor(kgToShown(max) * steps + 1e-9) / steps;
  return `${mass} от${NBSP}${formatPlain(from)} до${NBSP}${formatPlain(to)}${NBSP}${weightUnit()}`;
}

function readSegmentValue(text: string | undefined, isMass: boolean, label: string): number | null {
  const typed = typedNumber(text);
  if (typed === undefined) return null;
  const value = isMass ? weightToKg(typed) : typed;
  if (value >= 0 && value <= MAX_SEGMENT) return value;
  const name = `${label}, ${isMass ? weightUnit() : '% от нормы'}`;
  throw new Error(`Проверьте значение в поле «${name}»`);
}

export function readSegments(draft: MeasurementDraft, tissue: Tissue): ReportSegment[] {
  return bodyParts.flatMap(part => {
    const [body_part, label] = part;
    const id = segmentId(part, tissue);
    const value_kg = readSegmentValue(draft[id], true, label);
    const percent_of_norm = readSegmentValue(draft[`${id}Percent`], false, label);
    if (value_kg === null && percent_of_norm === null) return [];
    const status = draft[`${id}Status`] || null;
    return { body_part, segment_type: tissue, value_kg, percent_of_norm, status };
  });
}

export function validateOtherFields(draft: MeasurementDraft): void {
  for (const field of otherFields) readField(draft, field);
}

/** False for a day that doesn't exist, such as 30 February. */
export function isCalendarDay(day: string): boolean {
  return isDayKey(day) && dayKey(parseDay(day)) === day;
}

export function measurementFromDraft(
  draft: MeasurementDraft,
  profileId: string,
  day: string,
  today: string,
): ManualMeasurement {
  if (!isCalendarDay(day)) throw new Error('Проверьте дату замера');
  if (day > today) throw new Error('Дата замера не может быть в будущем');

  const metrics: BodyMetrics = {};
  for (const field of ALL_FIELDS) {
    const value = readField(draft, field);
    if (value !== undefined) metrics[field.payloadKey] = value;
  }
  const segments = TISSUES.flatMap(tissue => readSegments(draft, tissue));
  if (Object.keys(metrics).length + segments.length === 0) {
    throw new Error('Введите хотя бы один показатель');
  }
  return { measured_on: day, profile_id: profileId, ...metrics, segments };
}

export function onlyWeight(draft: MeasurementDraft): boolean {
  const isBlank = (id: string) => !draft[id]?.trim();
  const others = [
    ...ALL_FIELDS.map(field => field.id).filter(id => id !== 'weight'),
    ...SEGMENT_IDS.flatMap(id => [id, `${id}Percent`]),
  ];
  return !isBlank('weight') && others.every(isBlank);
}

/** When no value is left, the day is dropped too: the next value may be of another day. */
export function draftOrEmpty(draft: MeasurementDraft): MeasurementDraft {
  const isTyped = Object.entries(draft).some(([key, text]) => !key.startsWith('__') && text.trim());
  return isTyped ? draft : {};
}

export function mapExtractedToDraft(report: ExtractedReport): MeasurementDraft {
  const draft: Record<string, string> = { __units: 'metric' };
  if (report.measured_on) draft.__date = report.measured_on;
  for (const { id, payloadKey } of ALL_FIELDS) {
    const value = report[payloadKey];
    if (Number.isFinite(value)) draft[id] = String(value);
  }
  for (const segment of report.segments ?? []) {
    const part = bodyParts.find(([word]) => word === segment.body_part);
    if (!part || !TISSUES.includes(segment.segment_type)) continue;
    const id = segmentId(part, segment.segment_type);
    if (segment.value_kg != null) draft[id] = String(segment.value_kg);
    if (segment.percent_of_norm != null) draft[`${id}Percent`] = String(segment.percent_of_norm);
    if (segment.status) draft[`${id}Status`] = segment.status;
  }
  return draft;
}

/** The conversion rounds, so a draft can drift on the way back and forth. */
export function draftInUnits(draft: MeasurementDraft, units: UnitSystem): MeasurementDraft {
  const from = draft.__units === 'imperial' ? 'imperial' : 'metric';
  const copy: Record<string, string> = { ...draft, __units: units };
  if (from === units) return copy;
  const massIds = ALL_FIELDS.filter(field => field.mass).map(field => field.id);
  for (const id of [...massIds, ...SEGMENT_IDS]) {
    const typed = withPoint(draft[id]);
    const value = Number(typed);
    if (typed && Number.isFinite(value)) {
      copy[id] = String(shownWeight(shownToKg(value, from), units));
    }
  }
  return copy;
}
