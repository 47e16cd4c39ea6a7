import { strengthGrowthRows } from '@/progress/training/strengthGrowth';
import type { CatalogExercise, OneRmEntry } from '@/records/workoutRecords';
import type { ExerciseSession, TrendPoint } from '@/training-data/strength';
import { sparkLinePoints } from '@/workout-ui/progress/sparkLinePoints';

const since = new Date('2026-01-10T00:00:00Z');

const history = (...values: number[]): OneRmEntry[] =>
  values.map((one_rm_kg, at) => ({
    id: String(at),
    recorded_at: `2026-01-${11 + at}T00:00:00Z`,
    one_rm_kg,
    source: 'workout',
  }));

const trained = (day: number) => [{ date: new Date(2026, 0, day) } as ExerciseSession];

test('what grew most stands first; equal growth goes by weight, then by the last session', () => {
  const rows = strengthGrowthRows(
    {
      sessions: new Map([
        ['light', trained(20)],
        ['early', trained(11)],
        ['late', trained(12)],
        ['best', trained(13)],
        ['once', trained(14)],
        ['typed', trained(15)],
      ]),
      histories: {
        light: history(10, 15),
        early: history(95, 100),
        late: history(95, 100),
        best: history(50, 60),
        once: history(40),
        typed: history(70).map(entry => ({ ...entry, source: 'manual' })),
      },
      oneRms: { light: 15, early: 100, late: 100, best: 60, once: 40, typed: 70 },
      catalogById: new Map([['best', { name: 'Жим' } as CatalogExercise]]),
    },
    since,
  );
  expect(rows.map(row => [row.id, row.growth.delta])).toEqual([
    ['best', 10],
    ['late', 5],
    ['early', 5],
    ['light', 5],
    ['once', 0],
  ]);
  expect([rows[0]?.name, rows[1]?.name]).toEqual(['Жим', 'Упражнение']);
});

test('a trend line fills its box; flat ones run in the middle, points of one moment are spread', () => {
  const points = (...pairs: [t: number, y: number][]): TrendPoint[] =>
    pairs.map(([t, y]) => ({ t, y, record: false }));
  expect(sparkLinePoints(points([0, 50], [1, 60], [4, 55]), 64, 28)).toEqual([
    { x: 3, y: 25 },
    { x: 17.5, y: 3 },
    { x: 61, y: 14 },
  ]);
  expect(sparkLinePoints(points([7, 50], [7, 50], [7, 50]), 64, 28)).toEqual([
    { x: 3, y: 14 },
    { x: 32, y: 14 },
    { x: 61, y: 14 },
  ]);
});
