import { weightText } from '@/foundation/language/units';
import type { ExerciseView, SetView } from '@/records/workoutTypes';
import { percentOfOneRm } from '@/training-data/trainingMath';

/** A working set on the scale of the one-rep max. */
export interface OneRmMark {
  n: number;
  percent: number;
  record?: boolean;
}

const FROM = 40;
const TO = 100;
/** Labels nearer to the pointer than this share of the scale would touch its own. */
const CROWDED = 0.09;

/** The place of a percentage on the scale, 0 to 1. */
export function scalePlace(percent: number): number {
  return (Math.min(TO, Math.max(FROM, percent)) - FROM) / (TO - FROM);
}

function markOf(row: SetView, oneRm: number): OneRmMark | null {
  const percent = percentOfOneRm(row.set.actual_weight_kg, oneRm);
  if (row.workingNumber === null || percent === null) return null;
  return { n: row.workingNumber, percent, record: row.isRecord };
}

export function doneMarks(view: ExerciseView, oneRm: number): OneRmMark[] {
  return view.rows.filter(row => row.done).flatMap(row => markOf(row, oneRm) ?? []);
}

/** The set that is being typed in, else the one to do now. */
export function currentSetPercent(
  view: ExerciseView,
  oneRm: number,
  editedSetId: string | undefined,
): OneRmMark | null {
  const open = view.rows.filter(row => !row.done);
  const row = open.find(({ set }) => set.id === editedSetId) ?? open.find(({ active }) => active);
  return row ? markOf(row, oneRm) : null;
}

/** The percentages to write under the scale. */
export function scaleLabels(zone: readonly [number, number], now: OneRmMark | null): number[] {
  const inner = zone.filter(percent => percent > FROM && percent < TO);
  return [...new Set([FROM, ...inner, TO])].filter(
    percent => !now || Math.abs(scalePlace(percent) - scalePlace(now.percent)) >= CROWDED,
  );
}

export function scaleSpoken(
  oneRm: number,
  zone: readonly [number, number],
  marks: readonly OneRmMark[],
  now: OneRmMark | null,
): string {
  const sets = now
    ? [[...marks].map(spoken).join(', '), spoken(now)]
    : [marks.map(spoken).join(', ')];
  return `Процент от 1ПМ ${weightText(oneRm)}, цель ${zone[0]}–${zone[1]}%. ${sets.filter(Boolean).join('. ')}`;
}

const spoken = ({ n, percent }: OneRmMark) => `Подход ${n}: ${percent}%`;
