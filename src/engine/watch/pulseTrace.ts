import type { PulsePhaseMark, PulseUpload } from '@/records/operationTypes';

type PulsePhase = PulsePhaseMark['phase'];

/** Epoch milliseconds with the beats a minute, or with what the user began and the id of the set. */
export type PulseRow = [at: number, bpm: number] | [at: number, phase: PulsePhase, setId: string];

/** One batch from the watch. */
export interface PulseTrace {
  profile: string;
  /** Of the workout. */
  id: string;
  /** Place of the first row in the whole trace. */
  offset: number;
  rows: PulseRow[];
  kcal?: number;
  /** Further batches follow at once. */
  more?: boolean;
}

/** A workout's trace as the phone keeps it. */
export interface PulseLog {
  rows: PulseRow[];
  kcal: number;
  /** Rows that the server has. */
  uploaded?: number;
}

const MAX_ROWS = 500;
const MAX_SET_ID = 36;
const PHASES: readonly unknown[] = ['load', 'pause', 'rest', 'unknown'];

/** Adds a batch, whole or not at all; rows that are there already must be the same. */
export function mergeTrace(log: PulseLog, trace: PulseTrace): PulseLog {
  const { offset, rows } = trace;
  const fits = Number.isInteger(offset) && offset >= 0 && offset <= log.rows.length;
  if (!fits || !Array.isArray(rows) || rows.length < 1 || rows.length > MAX_ROWS) {
    throw new Error('Pulse gap');
  }
  if (!rows.every(isRow)) throw new Error('Invalid pulse');
  const known = log.rows.slice(offset, offset + rows.length);
  if (known.some((row, index) => JSON.stringify(row) !== JSON.stringify(rows[index]))) {
    throw new Error('Pulse conflict');
  }
  const kcal = Number.isSafeInteger(trace.kcal) ? Number(trace.kcal) : 0;
  return {
    ...log,
    rows: [...log.rows, ...rows.slice(known.length)],
    kcal: Math.max(log.kcal, kcal),
  };
}

function isRow(row: unknown): row is PulseRow {
  if (!Array.isArray(row)) return false;
  const [at, value, setId] = row as unknown[];
  if (!Number.isSafeInteger(at) || Number(at) < 1) return false;
  if (row.length === 2)
    return Number.isInteger(value) && Number(value) >= 25 && Number(value) <= 250;
  return (
    row.length === 3 &&
    PHASES.includes(value) &&
    typeof setId === 'string' &&
    setId.length <= MAX_SET_ID
  );
}

/** The server's form: one sample and one mark for each moment, the last one that came. */
export function asPulse(log: PulseLog): PulseUpload {
  const samples = new Map<number, [number, number]>();
  const phases = new Map<number, PulsePhaseMark>();
  for (const row of log.rows) {
    const [at] = row;
    if (row.length === 2) samples.set(at, row);
    else phases.set(at, { at, phase: row[1], set_id: row[2] || null });
  }
  return {
    samples: [...samples.values()].sort((a, b) => a[0] - b[0]),
    phases: [...phases.values()].sort((a, b) => a.at - b.at),
    kcal: log.kcal,
  };
}
