import type { PulsePhaseMark, PulseUpload } from '@/records/operationTypes';

export type PulseSample = PulseUpload['samples'][number];
export type PulsePhase = PulsePhaseMark['phase'];

/** A time window, in milliseconds since the epoch. */
export interface PulseSpan {
  start: number;
  end: number;
}

export interface PulseInterval extends PulseSpan {
  phase: PulsePhase;
  /** Id of the set that the phase belongs to. */
  set: string | null;
}

/** A stretch of the line in one colour. */
interface PulseSeries {
  phase: PulsePhase;
  points: PulseSample[];
}

/** The samples around a hole in the recording; one is missing at the edge of the window. */
interface PulseGap {
  left: PulseSample | null;
  right: PulseSample | null;
}

export interface PulseGraph {
  series: PulseSeries[];
  gaps: PulseGap[];
  mean: number | null;
  peak: number | null;
  low: number | null;
}

export interface SetPulseStats {
  before: number | null;
  peak: number | null;
  /** 30 and 60 seconds into the rest. */
  thirty: number | null;
  sixty: number | null;
  /** From the peak to 60 seconds into the rest; a drop is negative. */
  delta: number | null;
}

/** Samples further apart than this are not joined by a line. */
export const GAP_MS = 10_000;
/** A sample counts for a moment when it is no further from it than this. */
const NEAR_MS = 5000;

/** The phases within the window, without holes. */
export function intervals(trace: Pick<PulseUpload, 'phases'>, span: PulseSpan): PulseInterval[] {
  const marks = trace.phases;
  const first = marks[0]?.at ?? span.end;
  const found: PulseInterval[] = [];
  if (marks.length === 0 || first > span.start) {
    found.push({ start: span.start, end: Math.min(span.end, first), phase: 'unknown', set: null });
  }
  marks.forEach(({ at, phase, set_id }, index) => {
    const start = Math.max(at, span.start);
    const end = Math.min(marks[index + 1]?.at ?? span.end, span.end);
    if (start < end) found.push({ start, end, phase, set: set_id ?? null });
  });
  return found;
}

/** Goes through the samples only once, because a long trace has thousands of them. */
export function graph(
  samples: readonly PulseSample[],
  span: PulseSpan,
  phases: readonly PulseInterval[],
): PulseGraph {
  const series: PulseSeries[] = [];
  const gaps: PulseGap[] = [];
  let last: PulseSample | null = null;
  let at = 0;
  let count = 0;
  let sum = 0;
  let peak = 0;
  let low = Infinity;
  for (const sample of samples) {
    const [time, bpm] = sample;
    if (time < span.start || time > span.end) continue;
    const afterGap = time - (last?.[0] ?? span.start) > GAP_MS;
    if (afterGap) gaps.push({ left: last, right: sample });
    while (at + 1 < phases.length && (phases[at]?.end ?? 0) <= time) at += 1;
    const phase = phases[at]?.phase ?? 'unknown';
    let line = series.at(-1);
    if (!line || afterGap || line.phase !== phase) {
      // The new colour begins where the old one ended.
      const joint = afterGap ? undefined : line?.points.at(-1);
      line = { phase, points: joint ? [joint] : [] };
      series.push(line);
    }
    line.points.push(sample);
    last = sample;
    count += 1;
    sum += bpm;
    peak = Math.max(peak, bpm);
    low = Math.min(low, bpm);
  }
  if (!last || span.end - last[0] > GAP_MS) gaps.push({ left: last, right: null });
  return {
    series,
    gaps,
    mean: count > 0 ? Math.round(sum / count) : null,
    peak: peak || null,
    low: count > 0 ? low : null,
  };
}

interface Point {
  x: number;
  y: number;
  /** Samples that were merged into it. */
  count: number;
}

/** A smooth path that never overshoots, with one point at most for each unit of the drawing's width. */
export function curve(
  points: readonly PulseSample[],
  xOf: (time: number) => number,
  yOf: (bpm: number) => number,
): string {
  const end = points.at(-1)?.[0];
  const thinned: Point[] = [];
  for (const [time, bpm] of points) {
    const x = xOf(time);
    const y = yOf(bpm);
    const last = thinned.at(-1);
    if (last && thinned.length > 1 && time !== end && Math.floor(x) === Math.floor(last.x)) {
      last.count += 1;
      last.y += (y - last.y) / last.count;
    } else {
      thinned.push({ x, y, count: 1 });
    }
  }
  const [start, ...rest] = thinned;
  if (!start) return '';
  const path = `M${start.x} ${start.y}`;
  // A single point is drawn as a tiny line, which shows as a dot because of its round ends.
  if (rest.length === 0) return `${path}h0.1`;
  let from = start;
  return rest.reduce((drawn, to) => {
    const mid = (from.x + to.x) / 2;
    const step = ` C${[mid, from.y, mid, to.y, to.x, to.y].join(' ')}`;
    from = to;
    return drawn + step;
  }, path);
}

const within = ([time]: PulseSample, { start, end }: PulseSpan) => time >= start && time < end;

export function setStats(
  samples: readonly PulseSample[],
  phases: readonly PulseInterval[],
  setId: string,
): SetPulseStats {
  const own = phases.filter(({ set }) => set === setId);
  const loads = own.filter(({ phase }) => phase === 'load');
  const rest = own.findLast(({ phase }) => phase === 'rest');
  const start = loads[0]?.start;
  const before =
    start === undefined
      ? undefined
      : samples.findLast(([time]) => time >= start - NEAR_MS && time <= start);
  const loaded = samples.filter(sample => loads.some(load => within(sample, load)));
  const peak = loaded.length > 0 ? Math.max(...loaded.map(([, bpm]) => bpm)) : null;
  const sixty = bpmAfter(samples, rest, 60_000);
  return {
    before: before?.[1] ?? null,
    peak,
    thirty: bpmAfter(samples, rest, 30_000),
    sixty,
    delta: sixty !== null && peak !== null ? sixty - peak : null,
  };
}

/** The sample nearest to a moment of the rest, the earlier of two equally near. */
function bpmAfter(
  samples: readonly PulseSample[],
  rest: PulseSpan | undefined,
  afterMs: number,
): number | null {
  if (!rest || rest.start + afterMs >= rest.end) return null;
  const target = rest.start + afterMs;
  let nearest: PulseSample | null = null;
  let distance = Infinity;
  for (const sample of samples) {
    const away = Math.abs(sample[0] - target);
    if (away <= NEAR_MS && away < distance && within(sample, rest)) {
      nearest = sample;
      distance = away;
    }
  }
  return nearest?.[1] ?? null;
}
