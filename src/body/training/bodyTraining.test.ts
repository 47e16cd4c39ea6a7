import { chartCountsText, muscleStats, groupSpoken } from '@/body/training/chart/chartTexts';
import { monthStarts, stripBars, muscleMassPoints } from '@/body/training/chart/stripShapes';
import { axisOf, weeklyVolumes } from '@/body/training/chart/weekAxis';
import { deltaColor, deltaOf, rowNote } from '@/body/training/massChange';
import { sinceCardStartMs, sinceCardTexts, spanLong } from '@/body/training/measurementTexts';
import { pairEndIndex, type SegmentPoint, segmentPoints } from '@/body/training/segmentPoints';
import { measuredDayEnd, workoutsIn } from '@/body/training/workoutWindow';
import { plainSpaces } from '@/foundation/language/russian';
import { themePalettes } from '@/foundation/theme/palettes';
import type { Measurement, SegmentReading } from '@/records/accountRecords';
import type { CatalogExercise, WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';

/** A Wednesday. */
const NOW = new Date(2026, 4, 20, 14);
// The texts leave out the present year.
jest.useFakeTimers({ now: NOW });

const measured = (measured_on: string) => ({ id: measured_on, measured_on }) as Measurement;
const point = (day: string, muscle: number | null): SegmentPoint => {
  const masses = { muscle, fat: null };
  return { m: measured(day), masses: { arm: masses, trunk: masses, leg: masses } };
};
const workout = (day: string) =>
  ({ id: day, status: 'done', started_at: `${day}T10:00:00` }) as WorkoutListItem;

test.each([
  [41.3, 40.8, '+0,5 кг', false, 'text'],
  [41.2, 40.8, '+0,4 кг', true, 'faint'],
  [40.44, 40.88, '−0,4 кг', true, 'faint'],
  [40, 41, '−1 кг', false, 'worse'],
  [40.01, 40, '0,0 кг', true, 'faint'],
] as const)('muscle of %d after %d kg', (now, before, text, within, color) => {
  const change = deltaOf(now, before);
  expect([plainSpaces(change?.text ?? ''), change?.within]).toEqual([text, within]);
  expect(deltaColor(change, 'muscle', themePalettes.dark)).toBe(themePalettes.dark[color]);
});

test('a group is told in a sentence, and what the analyser cannot tell comes last', () => {
  const trained = { workouts: 2, volume: 8450 };
  const note = (...of: Parameters<typeof rowNote>) => plainSpaces(rowNote(...of));
  expect(note(trained, deltaOf(31.2, 30), deltaOf(7, 7.8))).toBe(
    'мышцы +1,2 кг, жир −0,8 кг, 8 450 кг объёма',
  );
  expect(note({ ...trained, volume: 0 }, deltaOf(30.2, 30), deltaOf(8.7, 7.8))).toBe(
    'жир +0,9 кг, 2 тренировки; мышцы +0,2 кг — в пределах точности замера',
  );
  expect(note({ workouts: 0, volume: 0 }, null, null)).toBe('тренировок не было');
  expect(note(null, null, null)).toBe('');
});

test('what is trained on the day of a measurement counts before it', () => {
  const [first, second] = [measured('2026-05-05'), measured('2026-05-19')];
  const done = ['2026-05-05', '2026-05-06', '2026-05-19', '2026-05-20'].map(workout);
  const between = workoutsIn(done, measuredDayEnd(first), measuredDayEnd(second));
  expect(between.map(({ id }) => id)).toEqual(['2026-05-19', '2026-05-06']);
  expect(plainSpaces(spanLong('2026-05-05', '2026-05-19'))).toBe('5 → 19 мая');
  expect(plainSpaces(spanLong('2026-04-28', '2026-05-12', true))).toBe('28 апреля и 12 мая');
});

test.each([
  ['2026-05-20', 'С замера по сегментам', 'Сегодня', 'Тренировок после замера не было'],
  [
    '2026-05-18',
    'С замера по сегментам',
    '2 дня назад',
    '1 тренировка без замера · последняя 19 мая',
  ],
  [null, 'Пока нет замера', '1 тренировка', null],
])('training since %s', (day, title, big, line) => {
  const last = day ? measured(day) : null;
  const workouts = workoutsIn([workout('2026-05-19')], sinceCardStartMs(last, NOW), Infinity);
  const texts = sinceCardTexts({ last, lastAny: last, bySegments: true, workouts }, NOW);
  expect([texts.title, plainSpaces(texts.big)]).toEqual([title, big]);
  if (line) expect(texts.lines.map(plainSpaces)).toEqual([line]);
});

test('a later measurement without segments is named', () => {
  const texts = sinceCardTexts(
    {
      last: measured('2026-05-03'),
      lastAny: measured('2026-05-10'),
      bySegments: true,
      workouts: [],
    },
    NOW,
  );
  expect(plainSpaces(texts.lines[1] ?? '')).toMatch(/^10 мая — замер без сегментов/);
});

const days = ['2026-01-05', '2026-02-02', '2026-03-02', '2026-04-06', '2026-05-04'];

test('measurements without muscle are no points, and old ones go when there is too much training', () => {
  const reading = (tissue_type: string, segment: string, mass_kg: number | null) =>
    ({ tissue_type, segment, mass_kg }) as SegmentReading;
  const whole = [reading('muscle', 'trunk', 28), reading('muscle', 'left_leg', 9)];
  const readings = {
    ...Object.fromEntries(days.map(day => [day, whole])),
    '2026-05-11': [reading('fat', 'trunk', 5), reading('muscle', 'trunk', null)],
  };
  const measurements = [...days, '2026-05-11'].map(measured);
  const found = (count: number) =>
    segmentPoints(
      measurements,
      readings,
      Array.from({ length: count }, () => workout('2026-02-20')),
    );
  expect(found(60).map(({ m }) => m.id)).toEqual(days);
  expect(found(61).map(({ m }) => m.id)).toEqual(days.slice(2));
  expect(found(0)[0]?.masses).toMatchObject({ trunk: { muscle: 28 }, leg: { muscle: null } });
});

test.each([
  ['nothing selected', null, null, 4],
  ['a measurement between two points', '2026-03-20', null, 2],
  ['the oldest point', days[0], null, 1],
  ['one older than all points', '2025-12-01', null, 4],
  ['an unknown one', 'gone', null, 4],
  ['a pick on the chart', days[0], days[3], 3],
])('the compared pair: %s', (_, selected, picked, pair) => {
  const points = days.map(day => point(day, 30));
  const measurements = ['2025-12-01', ...days.slice(0, 3), '2026-03-20', ...days.slice(3)];
  expect(pairEndIndex(points, measurements.map(measured), selected ?? null, picked ?? null)).toBe(
    pair,
  );
});

test('the chart reaches to the end of the present week', () => {
  const points = [point('2026-05-06', null), point('2026-05-08', 30), point('2026-05-13', 30)];
  const axis = axisOf(points, NOW);
  expect(axis.weeks).toEqual([4, 11, 18].map(day => new Date(2026, 4, day).getTime()));
  expect(axis.t1).toBe(new Date(2026, 4, 25).getTime());
  expect(plainSpaces(chartCountsText(3, axis.weeks.length))).toBe('3 замера · 3 недели');

  const place = { width: 222, compact: false };
  // Equal masses lie in the middle of their band, whoever has none is left out.
  expect(muscleMassPoints(points, 'arm', axis, place)).toMatchObject([
    { index: 1, y: 22, x: 51 },
    { index: 2, y: 22, x: 101 },
  ]);
  expect(plainSpaces(groupSpoken('arm', muscleStats(points, 'arm'), true))).toBe(
    'Руки: мышцы 30,0 кг, 0,0 кг с 8 мая, в пределах точности замера',
  );

  const press = { id: 'press', kind: 'weight_reps', primary_muscle: 'chest' } as CatalogExercise;
  const trained = (day: string, actual_weight_kg: number) =>
    ({
      ...workout(day),
      exercises: [
        { exercise_id: 'press', sets: [{ completed_at: day, actual_weight_kg, actual_reps: 10 }] },
      ],
    }) as unknown as WorkoutDetail;
  const details = [trained('2026-05-05', 40), trained('2026-05-19', 80), trained('2026-06-01', 90)];
  const { trunk, arm } = weeklyVolumes(details, axis, new Map([['press', press]]));
  expect([trunk, arm]).toEqual([
    [400, 0, 800],
    [0, 0, 0],
  ]);
  expect(stripBars(trunk, axis, place).map(({ height }) => height)).toEqual([12, 24]);
  expect(stripBars(arm, axis, place)).toEqual([]);
});

test('months that would run into each other, or over the end, lose their names', () => {
  const axis = axisOf([point('2026-01-05', 30)], NOW);
  expect(monthStarts(axis, 600)).toHaveLength(4);
  expect(monthStarts(axis, 150).map(({ date }) => date.getMonth())).toEqual([1, 3]);
  const newYear = axisOf([point('2026-10-05', 30)], new Date(2026, 11, 31));
  expect(monthStarts(newYear, 400).map(({ date }) => date.getMonth())).toEqual([10, 11]);
});
