import { plotPlaces } from '@/body/history/chartPlot';
import { historyRows, yearHeading } from '@/body/history/historyRows';
import { plottedPoints, focusNote, metricSeries } from '@/body/history/metricSeries';
import { weightSeries } from '@/body/sizes/sizeSeries';
import { sharedPreviousMeasurement, tileValues } from '@/body/tab/bodyTiles';
import { tileTexts } from '@/body/tab/tileTexts';
import { plainSpaces } from '@/foundation/language/russian';
import { setUnitSystem } from '@/foundation/language/units';
import { menuPlace } from '@/foundation/ui/sheet/menuPlace';
import type { Measurement } from '@/records/accountRecords';

// The texts leave out the present year.
jest.useFakeTimers({ now: new Date(2026, 4, 20) });

type Values = Partial<Record<'muscle' | 'fat' | 'visceral' | 'weight', number>>;

const report = (month: number, { muscle, fat, visceral, weight }: Values): Measurement => ({
  id: String(month),
  profile_id: 'me',
  measured_on: `2026-${String(month).padStart(2, '0')}-05`,
  weight_kg: weight ?? null,
  skeletal_muscle_mass_kg: muscle ?? null,
  body_fat_percent: fat ?? null,
  visceral_fat_level: visceral ?? null,
});

afterEach(() => setUnitSystem('metric'));

describe('tiles', () => {
  const spokenOf = (list: Measurement[], index: number) => {
    const tiles = tileValues(list, index);
    const id = list[index]?.id ?? '';
    const shared = sharedPreviousMeasurement(tiles, id);
    const texts = tiles.map(tile => plainSpaces(tileTexts(tile, id, shared !== null).spoken));
    return [shared?.id, ...texts];
  };

  test('compare with one measurement where all can', () => {
    const list = [
      report(1, { muscle: 35.04, fat: 17.9, visceral: 7 }),
      report(2, { muscle: 35, fat: 18.4, visceral: 8 }),
    ];
    expect(spokenOf(list, 1)).toEqual([
      '1',
      'Мышцы: 35,0 кг, без изменений',
      'Жир: 18,4 %, +0,5 п.п., хуже по цели',
      'Висцеральный жир: 8 уровень, +1, хуже по цели',
    ]);
    expect(spokenOf(list, 0)[1]).toBe('Мышцы: 35,0 кг');
  });

  test('borrow what the selected measurement lacks, and say from when', () => {
    const list = [
      report(1, { fat: 20 }),
      report(2, { muscle: 34, fat: 19 }),
      report(3, { muscle: 35 }),
    ];
    expect(spokenOf(list, 2)).toEqual([
      undefined,
      'Мышцы: 35,0 кг, +1 кг к 5 фев',
      'Жир: 19,0 %, замер 5 фев, −1 п.п. к 5 янв',
      'Висцеральный жир: нет данных',
    ]);
  });
});

describe('the chart', () => {
  beforeAll(() => jest.useFakeTimers({ now: new Date('2026-12-31T12:00:00') }));
  afterAll(() => jest.useRealTimers());

  const months = Array.from({ length: 12 }, (_, index) => index + 1);
  const list = months.map(month => report(month, { weight: 80 - month, fat: 20 }));
  const days = months.map(month => ({
    measured_on: `2025-${String(month).padStart(2, '0')}-05`,
    weight_kg: 90 - month,
    girths: [{ point: 'thigh', side: 'left' as const, cm: 55 }],
    by_coach: false,
  }));
  const offered = metricSeries(list, days, weightSeries(days, list));

  test('offers what has values', () => {
    expect(offered.map(({ label, all }) => [label, all.length])).toEqual([
      ['Вес', 24],
      ['Бедро лев.', 12],
      ['Жир %', 12],
    ]);
  });

  test.each([
    ['the newest', undefined, 12, 11, '−21 кг за 1,9 г.'],
    ['a day in sight', '2026-03-20', 12, 2, 'на 5 мар'],
    ['a day long ago', '2025-04-05', 3, 0, 'на 5 апр 2025'],
    ['a day before all', '2024-01-01', 0, 0, 'на 5 янв 2025'],
  ])('shows twelve points around %s', (_, day, start, focusAt, note) => {
    const [weight] = offered;
    const part =
      weight && plottedPoints(weight.all, day ? { id: day, measured_on: day } : undefined);
    expect(part?.points).toHaveLength(12);
    expect(part?.points[0]).toBe(weight?.all[start]);
    expect([part?.focusAt, part && weight && plainSpaces(focusNote(weight, part))]).toEqual([
      focusAt,
      note,
    ]);
  });

  test('of two measurements of a day it shows the chosen one', () => {
    const twice = ['before', 'after'].map(id => ({ ...report(1, { fat: 20 }), id }));
    const [fat] = metricSeries(twice, [], []);
    expect(twice.map(m => plottedPoints(fat?.all ?? [], m)?.focusAt)).toEqual([0, 1]);
  });

  test('keeps its points inside, equal ones in the middle', () => {
    const heights = (...values: number[]) => plotPlaces(values, 100, 104).map(({ y }) => y);
    expect(heights(5, 7, 6)).toEqual([82, 16, 49]);
    expect(heights(5, 5)).toEqual([49, 49]);
    expect(plotPlaces([5], 100, 104)[0]?.x).toBe(50);
  });
});

test.each([
  [4, false, false, [6, 5, 4]],
  [4, true, false, [7, 6, 5, 4, 3]],
  [9, false, false, [10, 9, 8]],
  [0, false, false, [3, 2, 1]],
  [0, false, true, [10, 9, 8, 7, 6, 5, 4, 3, 2, 1]],
])('the history around place %i of ten, wide %s, open %s', (selected, wide, open, shown) => {
  const all = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
  expect(historyRows(all, selected, open, wide)).toEqual(shown);
});

test.each([
  [100, 900, 148],
  [800, 900, 686],
  [60, 200, 16],
  // The window has become lower since.
  [800, 390, 264],
])('the menu of a row at %i in a window of %i opens at %i', (y, windowHeight, top) => {
  expect(menuPlace({ x: 0, y, width: 300, height: 44 }, windowHeight)).toEqual({ top, left: 8 });
});

test('a year stands over the first row of it, unless it is the present one', () => {
  const days = ['2027-01-02', '2026-12-28', '2026-01-05', '2025-12-30'];
  const rows = days.map(measured_on => ({ measured_on }));
  const years = (today: Date) => rows.map((_, index) => yearHeading(rows, index, today));
  expect(years(new Date(2027, 0, 3))).toEqual([null, '2026', null, '2025']);
  expect(years(new Date(2028, 0, 3))).toEqual(['2027', '2026', null, '2025']);
});
