import { plural, signed, upperFirst } from '@/foundation/language/russian';
import { formatDistance, kgToShown, massText, weightText } from '@/foundation/language/units';
import type { SetRecord } from '@/records/workoutRecords';
import type { SetView } from '@/records/workoutTypes';
import { isWarmup } from '@/training-data/workout/localWorkout';
import type { SetColumn } from '@/workout-ui/set/setTable';

/** Marks the row of a superset's member. */
export interface SetRowBadge {
  /** А1, А2 … */
  label: string;
  /** With the name of the exercise, as it is read aloud. */
  spoken: string;
  /** From 1. */
  round?: number;
}

type Badge = SetRowBadge | null;

export const rowNumber = (row: SetView) => row.workingNumber ?? row.index + 1;

/** "подход 2", "разминочный подход", "А1 Жим лёжа, круг 2, разминка" */
export function rowLabel(row: SetView, badge: Badge): string {
  const warmup = isWarmup(row.set);
  if (!badge) return warmup ? 'разминочный подход' : `подход ${rowNumber(row)}`;
  const round = badge.round ?? rowNumber(row);
  return `${badge.spoken}, круг ${round}${warmup ? ', разминка' : ''}`;
}

/** Everything that a screen reader says of a row. */
export function rowSpoken(row: SetView, badge: Badge, columns: readonly SetColumn[]): string {
  const values = setSpoken(row.set, columns);
  return [
    upperFirst(rowLabel(row, badge)),
    values && `: ${values}`,
    spokenState(row),
    row.isRecord ? ', рекорд' : '',
  ].join('');
}

function spokenState({ done, active, progress }: SetView): string {
  if (!done) return active ? ', текущий' : ', ещё не выполнен';
  if (progress === null) return ', выполнен';
  return `, выполнен, цель на ${Math.round(Math.min(1, progress) * 100)}%`;
}

function setSpoken(set: SetRecord, columns: readonly SetColumn[]): string {
  const parts: string[] = [];
  const weighted = columns.includes('weight');
  if (weighted && set.actual_weight_kg != null) parts.push(weightText(set.actual_weight_kg));
  if (columns.includes('reps') && set.actual_reps != null) {
    parts.push(weighted ? `× ${set.actual_reps}` : repsSpoken(set.actual_reps));
  }
  if (columns.includes('time') && set.actual_duration_s != null) {
    parts.push(formatClockSpoken(set.actual_duration_s));
  }
  if (columns.includes('distance') && set.actual_distance_m != null) {
    parts.push(formatDistance(set.actual_distance_m));
  }
  if (columns.includes('level') && set.actual_level != null) {
    parts.push(`уровень ${set.actual_level}`);
  }
  return parts.join(' ');
}

export const repsSpoken = (reps: number): string =>
  `${reps} ${plural(reps, 'повтор', 'повтора', 'повторов')}`;

function formatClockSpoken(seconds: number): string {
  const whole = Math.round(seconds);
  const rest = whole % 60;
  return `${Math.floor(whole / 60)} мин${rest ? ` ${rest} с` : ''}`;
}

/** "Вес подхода 2", "Вес: разминочный подход" */
export function cellLabel(word: string, row: SetView, badge: Badge): string {
  if (badge || isWarmup(row.set)) return `${word}: ${rowLabel(row, badge)}`;
  return `${word} подхода ${rowNumber(row)}`;
}

export function tickLabel(row: SetView, badge: Badge): string {
  const label = rowLabel(row, badge);
  if (row.done) return `Отменить ${label}`;
  return badge ? `Отметить выполненным: ${label}` : `Отметить ${label} выполненным`;
}

/** The change against the last time: "+2,5", "−1", "±0" */
export function deltaText(deltaKg: number): string {
  const change = signed(kgToShown(deltaKg));
  return change === '0' ? '±0' : change;
}

export function recordSpoken(oneRmKg: number | null): string {
  return `Рекорд: расчётный 1ПМ ${massText(oneRmKg ?? 0)}`;
}
