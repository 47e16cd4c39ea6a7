import type { IssuedTemplate } from '@/records/operationTypes';
import type { TemplateRecord } from '@/records/templateTypes';
import { MAX_SETS } from '@/training-data/planEntries';

/** The targets of one set as they are typed. */
export interface LoadDraftRow {
  /** Always kilograms, whatever units the app shows. */
  kg: string;
  /** One number or a range. */
  reps: string;
  seconds: string;
  metres: string;
}

/** The rows of every exercise, in the template's order. */
type LoadDrafts = readonly (readonly LoadDraftRow[])[];

type Target = IssuedTemplate['exercises'][number]['sets'][number];

export const EMPTY_ROW: LoadDraftRow = { kg: '', reps: '', seconds: '', metres: '' };

const MAX_KG = 1000;
const MAX_REPS = 100;
const MAX_SECONDS = 36_000;
const MAX_METRES = 1_000_000;

const decimal = (value: number | null | undefined) => `${value ?? ''}`.replace('.', ',');

/** A template with its loads, as far as they are typed. */
export interface TemplateDraft {
  template: TemplateRecord;
  drafts: LoadDrafts;
  note: string;
}

/** The exercise whose loads are being typed; the others see them only once they are right. */
export interface OpenExercise {
  index: number;
  rows: readonly LoadDraftRow[];
}

export const templateDraft = (template: TemplateRecord, note = template.note): TemplateDraft => ({
  template,
  drafts: loadDraft(template),
  note: note ?? '',
});

/** The template as it stands by now, with what the coach has typed since `begun`. */
export function withTypedLoads(
  present: TemplateRecord,
  begun: TemplateDraft,
  typed: TemplateDraft,
): TemplateDraft {
  const now = templateDraft(present);
  const exerciseAt = ({ exercises }: TemplateRecord, at: number) => exercises?.[at]?.exercise_id;
  return {
    ...now,
    note: typed.note === begun.note ? now.note : typed.note,
    drafts: now.drafts.map((rows, at) => {
      const own = typed.drafts[at];
      const isTyped = JSON.stringify(own) !== JSON.stringify(begun.drafts[at]);
      return own && isTyped && exerciseAt(present, at) === exerciseAt(typed.template, at)
        ? own
        : rows;
    }),
  };
}

export function loadDraft(template: TemplateRecord): LoadDraftRow[][] {
  return (template.exercises ?? []).map(({ sets = [] }) =>
    sets.map(set => {
      const low = set.target_reps_min ?? set.target_reps_max;
      const high = set.target_reps_max ?? low;
      return {
        kg: decimal(set.target_weight_kg),
        reps: low === high ? `${low ?? ''}` : `${low}–${high}`,
        seconds: `${set.target_duration_s ?? ''}`,
        metres: decimal(set.target_distance_m),
      };
    }),
  );
}

/** Null when something typed is no acceptable target; an empty field is none. */
export function parseRow(row: Partial<LoadDraftRow>): Target | null {
  const kg = typed(row.kg, /^\d+(?:[.,]\d+)?$/);
  const metres = typed(row.metres, /^\d+(?:[.,]\d+)?$/);
  const seconds = typed(row.seconds, /^\d+$/);
  const reps = typed(row.reps, /^(\d+)(?:[-–](\d+))?$/);
  if (!kg || !metres || !seconds || !reps) return null;

  const [weight] = kg;
  const [distance] = metres;
  const [duration] = seconds;
  const [low, high = low] = reps;
  const isRight =
    (weight ?? 0) <= MAX_KG &&
    within(distance, Number.MIN_VALUE, MAX_METRES) &&
    within(duration, 1, MAX_SECONDS) &&
    within(low, 1, high ?? 1) &&
    within(high, 1, MAX_REPS);
  if (!isRight) return null;
  return {
    target_weight_kg: weight ?? null,
    target_reps_min: low ?? null,
    target_reps_max: high ?? null,
    target_duration_s: duration ?? null,
    target_distance_m: distance ?? null,
  };
}

/** The numbers of a field: none when it is empty, null when it reads otherwise. */
function typed(text: string | undefined, form: RegExp): number[] | null {
  if (!text) return [];
  const found = form.exec(text);
  if (!found) return null;
  const parts = found.length > 1 ? found.slice(1).filter(part => part !== undefined) : [text];
  return parts.map(part => Number(part.replace(',', '.')));
}

const within = (value: number | undefined, least: number, most: number) =>
  value === undefined || (value >= least && value <= most);

/** Null as long as a row is wrong or an exercise has no rows or too many. */
export function assignmentPayload(
  template: TemplateRecord,
  drafts: LoadDrafts,
  note: string,
): IssuedTemplate | null {
  const exercises = (template.exercises ?? []).map((exercise, index) => ({
    exercise_id: exercise.exercise_id,
    superset_group: exercise.superset_group ?? null,
    intensity_level: exercise.intensity_level ?? null,
    note: exercise.note ?? null,
    sets: (drafts[index] ?? []).flatMap(row => parseRow(row) ?? []),
  }));
  const isWhole = exercises.every(
    ({ sets }, index) =>
      sets.length > 0 && sets.length <= MAX_SETS && sets.length === drafts[index]?.length,
  );
  if (!isWhole || exercises.length === 0) return null;
  return {
    source_template_id: template.source_template_id || template.id,
    note: note.trim() || null,
    exercises,
  };
}
