import { chartScale, markerLabels } from '@/active-workout/pulse/chartScale';
import {
  curve,
  graph,
  intervals,
  type PulsePhase,
  type PulseSample,
  setStats,
} from '@/active-workout/pulse/pulseAnalysis';
import { exerciseMarkers, setMarkers, workoutTimeline } from '@/active-workout/pulse/pulseTimes';
import { sampleEntry, sampleSet, sampleWorkout } from '@/training-data/workout/workoutSamples';

const mark = (at: number, phase: PulsePhase, set_id: string | null = null) => ({
  at,
  phase,
  set_id,
});
const told = (trace: ReturnType<typeof mark>[], start: number, end: number) =>
  intervals({ phases: trace }, { start, end }).map(({ start, end, phase, set }) =>
    [`${start}-${end}`, phase, set].filter(Boolean).join(' '),
  );

test('phases cover a window without holes', () => {
  expect(told([], 0, 100)).toEqual(['0-100 unknown']);
  const marks = [mark(10, 'load', 'a'), mark(30, 'pause'), mark(30, 'rest', 'a'), mark(90, 'load')];
  expect(told(marks, 0, 80)).toEqual(['0-10 unknown', '10-30 load a', '30-80 rest a']);
  expect(told(marks, 20, 100)).toEqual(['20-30 load a', '30-90 rest a', '90-100 load']);
});

test('the line breaks at holes and changes its colour without one', () => {
  const samples: PulseSample[] = [
    [15_000, 100],
    [18_000, 120],
    [21_000, 140],
    [33_000, 90],
  ];
  const span = { start: 0, end: 48_000 };
  const phases = intervals({ phases: [mark(0, 'load', 'a'), mark(21_000, 'rest', 'a')] }, span);
  const { series, gaps, ...figures } = graph(samples, span, phases);
  expect(series.map(({ phase, points }) => [phase, ...points.map(([, bpm]) => bpm)])).toEqual([
    ['load', 100, 120],
    ['rest', 120, 140],
    ['rest', 90],
  ]);
  expect(gaps.map(({ left, right }) => [left?.[1], right?.[1]])).toEqual([
    [undefined, 100],
    [140, 90],
    [90, undefined],
  ]);
  expect(figures).toEqual({ mean: 113, peak: 140, low: 90 });
  expect(graph([], span, phases)).toMatchObject({ mean: null, peak: null, low: null });
});

test('a path has one point for each unit of the width, and keeps its ends', () => {
  const path = (points: PulseSample[]) =>
    curve(
      points,
      x => x / 10,
      y => y,
    );
  expect(path([])).toBe('');
  expect(path([[50, 7]])).toBe('M5 7h0.1');
  expect(
    path([
      [0, 1],
      [10, 3],
    ]),
  ).toBe('M0 1 C0.5 1 0.5 3 1 3');
  const long = Array.from({ length: 1000 }, (_, at): PulseSample => [at, 100 + (at % 10)]);
  const drawn = path(long);
  expect(drawn.match(/C/g)).toHaveLength(101);
  expect(drawn).toMatch(/^M0 100 C.* 99\.9 109$/);
});

test('the figures of a set', () => {
  const marks = [mark(10_000, 'load', 'a'), mark(40_000, 'rest', 'a'), mark(110_000, 'load', 'b')];
  const phases = intervals({ phases: marks }, { start: 0, end: 130_000 });
  const samples: PulseSample[] = [
    [4000, 80],
    [9000, 95],
    [39_000, 150],
    [40_000, 170],
    [68_000, 130],
    [72_000, 125],
    [101_000, 110],
  ];
  expect(setStats(samples, phases, 'a')).toEqual({
    before: 95,
    peak: 150,
    thirty: 130,
    sixty: 110,
    delta: -40,
  });
  const none = { before: null, peak: null, thirty: null, sixty: null, delta: null };
  expect(setStats(samples, phases, 'b')).toEqual(none);
  expect(setStats(samples, phases, 'gone')).toEqual(none);
});

test('exercises and sets are laid over the trace', () => {
  const at = (seconds: number) => new Date(seconds * 1000).toISOString();
  const workout = sampleWorkout(
    [
      sampleEntry('a', '', {
        sets: [sampleSet('a1'), sampleSet('a2', { completed_at: at(100) })],
      }),
      sampleEntry('b', '', { sets: [sampleSet('b1', { completed_at: at(50) })] }),
    ],
    { started_at: at(10), finished_at: null },
  );
  const trace = {
    samples: [
      [30_000, 90],
      [110_000, 100],
    ] as PulseSample[],
    phases: [mark(80_000, 'load', 'a2'), mark(100_000, 'rest', 'a2')],
    kcal: 0,
  };
  const timed = workoutTimeline(trace, workout, new Map());
  expect(timed.span).toEqual({ start: 10_000, end: 110_000 });
  expect(timed.exercises).toMatchObject([
    { start: 50_000, end: 50_000, sets: [{ number: 1 }] },
    { name: 'Упражнение', start: 80_000, end: 110_000, sets: [{ number: 2 }] },
  ]);
  expect(exerciseMarkers(timed, 1)).toMatchObject([{ label: '1' }, { label: '2', selected: true }]);
});

test('crowded labels are left out', () => {
  const sets = Array.from({ length: 5 }, (_, index) => ({
    set: sampleSet(String(index)),
    number: index + 1,
    start: index * 10,
    end: index * 10 + 10,
  }));
  const empty = graph([], { start: 0, end: 320 }, []);
  const scale = chartScale(empty, { start: 0, end: 320 });
  const { y, lo, hi } = scale;
  const labels = (count: number) =>
    markerLabels(setMarkers({ sets: sets.slice(0, count) }, 0), scale).map(({ text }) => text);
  expect(labels(5)).toEqual(['1', '3', '5']);
  expect(labels(4)).toEqual(['Подход 1']);
  expect([lo, hi, y(lo), y(hi)]).toEqual([75, 155, 128, 30]);
});
