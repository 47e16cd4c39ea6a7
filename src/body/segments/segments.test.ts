import { balanceNote, balanceRows } from '@/body/segments/balance/balance';
import {
  fatDrawing,
  type FatLayer,
  mixColor,
  visceralOpacity,
} from '@/body/segments/figure/fatLayers';
import { segmentShapes } from '@/body/segments/figure/segmentShapes';
import { normRows, visceralRow } from '@/body/segments/norm/normRows';
import { segmentCellTexts } from '@/body/segments/screen/cellTexts';
import { figureLegend, fatNormLimits, figureSpoken } from '@/body/segments/screen/figureTexts';
import { groupMuscleMasses } from '@/body/segments/segmentMasses';
import { bySegment, segmentVerdicts } from '@/body/segments/segmentVerdicts';
import { ANATOMY } from '@/foundation/figure/anatomy';
import { plainSpaces } from '@/foundation/language/russian';
import { setUnitSystem } from '@/foundation/language/units';
import { themePalettes } from '@/foundation/theme/palettes';
import type { SegmentKey, SegmentReading, Tissue } from '@/records/accountRecords';

const colors = themePalettes.light;
const look = { colors, themeName: 'light' } as const;

type Values = Partial<Record<SegmentKey, number>>;

const masses = (tissue: Tissue, values: Values): SegmentReading[] =>
  Object.entries(values).map(([segment, mass_kg]) => ({
    segment: segment as SegmentKey,
    tissue_type: tissue,
    mass_kg,
    percent_of_standard: null,
  }));

const percents = (tissue: Tissue, values: Values): SegmentReading[] =>
  masses(tissue, values).map(reading => ({
    ...reading,
    mass_kg: null,
    percent_of_standard: reading.mass_kg,
  }));

afterEach(() => setUnitSystem('metric'));

test('each half of a picture has the colour of the side of the body that it shows', () => {
  const tones = { ...bySegment(() => 'grey'), right_arm: 'red', left_arm: 'green' };
  const colorsOf = (side: 'front' | 'back', slug: string) => {
    const path = ANATOMY.male[side].parts.find(part => part.slug === slug)?.d ?? '?';
    const { base, halves } = segmentShapes('male', side, tones, 'off');
    return [{ parts: base }, ...halves].map(
      ({ parts }) => parts.find(({ d }) => d.includes(path))?.fill,
    );
  };
  expect(colorsOf('front', 'biceps')).toEqual([undefined, 'red', 'green']);
  expect(colorsOf('back', 'triceps')).toEqual([undefined, 'green', 'red']);
  expect(colorsOf('front', 'deltoids')).toEqual([undefined, 'grey', 'grey']);
  expect(colorsOf('front', 'knees')).toEqual(['off', undefined, undefined]);
});

test('a band of fat is as thick as its percent, within its limits', () => {
  const draw = (pct: number | null) => {
    const layer: FatLayer = { pct, color: '#ff8800' };
    const inputs = {
      sex: 'male',
      side: 'front',
      height: 280,
      normTop: {},
      tile: '#ffffff',
    } as const;
    const paints = { share: 0.5, muscle: 'muscle', off: 'off' };
    return fatDrawing({ ...inputs, ...paints, layers: bySegment(() => layer) });
  };
  const trunk = (pct: number | null) => draw(pct).halves[0]?.bands[0]?.width;
  const { box, width, base } = draw(100);
  expect(width).toBe(161);
  expect(box.x).toBeCloseTo(-58.15, 1);
  expect(box.height).toBeCloseTo(1466.29, 1);
  expect(trunk(100)).toBeCloseTo(74.8, 1);
  expect(trunk(null)).toBe(trunk(100));
  expect(trunk(450)).toBe(trunk(300));
  expect(trunk(-5)).toBe(base.width);
  expect(draw(100).halves[0]?.bands[0]?.fill).toBe('rgb(255, 196, 128)');
  expect(mixColor('rgba(1, 2, 3, 0.5)', '#000000', 0.4)).toBe('rgba(1, 2, 3, 0.5)');
  expect([0, 10, 30].map(visceralOpacity)).toEqual([0.25, expect.closeTo(0.487, 3), 0.75]);
});

test.each<[Tissue, Values, string | undefined, bad: boolean | undefined]>([
  ['muscle', { right_arm: 3.3, left_arm: 3 }, 'левая рука слабее правой на 9,1%', true],
  ['muscle', { right_leg: 2.85, left_leg: 3 }, 'правая нога слабее левой на 5%', false],
  ['muscle', { right_arm: 3, left_arm: 3.01 }, 'равны', false],
  ['fat', { right_arm: 1.2, left_arm: 1 }, 'на левой руке жира на 16,7% меньше', false],
  ['fat', { right_arm: 1, left_arm: 1 }, 'жира поровну', false],
  ['muscle', { right_arm: 3 }, undefined, undefined],
  ['muscle', { right_arm: 0, left_arm: 0 }, undefined, undefined],
])('%s of %j: %s', (tissue, values, verdict, bad) => {
  const [row] = balanceRows(masses(tissue, values), tissue);
  expect(row && plainSpaces(row.verdict)).toBe(verdict);
  expect(row?.bad).toBe(bad);
});

test.each<[now: Values, before: Values, string]>([
  [{ trunk: 9.4, left_arm: 1 }, { trunk: 9 }, 'изменился жир на корпусе, +0,4 кг.'],
  [{ trunk: 9, left_arm: 0.5 }, { trunk: 9.5, left_arm: 1 }, 'жир на левой руке, −0,5 кг.'],
  [{ trunk: 9.04 }, { trunk: 9 }, 'С прошлого замера жир по сегментам почти не изменился.'],
  [{ trunk: 9 }, { left_arm: 1 }, ''],
])('fat %j after %j: %s', (now, before, note) => {
  const text = plainSpaces(balanceNote(masses('fat', now), masses('fat', before), 'fat'));
  expect(text).toContain(note);
  expect(text === '').toBe(note === '');
});

test('a pair that lacks a side shows the other one and no change', () => {
  const now = masses('muscle', { right_arm: 3.1, left_leg: 8, right_leg: 8.1, trunk: 25 });
  const before = masses('muscle', { right_arm: 3, left_leg: 8.4, right_leg: 8.3, trunk: 25.04 });
  expect(groupMuscleMasses(now, before)).toEqual([
    { group: 'arm', masses: [3.1], change: null },
    { group: 'trunk', masses: [25], change: '0,0' },
    { group: 'leg', masses: [8.1, 8], change: '−0,6' },
  ]);
  setUnitSystem('imperial');
  expect(groupMuscleMasses(now, before)[1]?.change).toBe('−0,1');
});

function judged(tissue: Tissue, values: Values) {
  const segments = percents(tissue, values);
  return { segments, tissue, norms: segmentVerdicts(segments, tissue), ownCuts: null, colors };
}

test('a value stands on its scale, beside the band of the norm', () => {
  const [arm] = normRows(judged('muscle', { right_arm: 85 }));
  expect(arm).toMatchObject({
    verdict: 'ниже нормы · оценка',
    color: colors.loadAlmost,
    bad: true,
  });
  expect(arm?.track).toMatchObject({ dot: 0.25, from: 1 / 3, vague: false });
  const [trunk] = normRows(judged('fat', { trunk: 250 }));
  expect(trunk).toMatchObject({ color: colors.worse, track: { dot: 1, vague: true } });
  expect(visceralRow(25, colors)).toMatchObject({ verdict: 'выше нормы', track: { dot: 1 } });
  // Judged as it is written.
  expect(visceralRow(9.1, colors)).toMatchObject({
    verdict: '',
    spoken: expect.stringContaining('уровень 9'),
  });
});

test('the words of the figure name what its colours show', () => {
  const muscle = judged('muscle', { right_arm: 120, trunk: 85 });
  const facts = { ...muscle, normLine: '', visceral: null };
  expect(figureLegend(facts, look).map(({ label }) => label)).toEqual([
    'норма',
    'ниже нормы',
    'по оценке',
  ]);
  expect(plainSpaces(figureSpoken(facts))).toMatch(
    /^Мышцы .*: правая рука, выше нормы · оценка; левая рука, нет данных о норме; корпус, ниже/,
  );

  const fat = judged('fat', { trunk: 130.4 });
  const { normLine, normTop } = fatNormLimits(null);
  expect(normTop.leg).toBe(115);
  const visceral = { level: 10, color: colors.loadHeavy };
  expect(figureSpoken({ ...fat, normLine, visceral })).toMatch(
    /корпус, 130%, выше нормы · оценка; .*; пунктир — граница нормы · оценка; висцеральный жир, уровень 10, выше нормы$/,
  );
});

test('a cell tells the change of muscle and the percent of fat', () => {
  const cell = (tissue: Tissue, segments: SegmentReading[], before: SegmentReading[] | null) => {
    const norm = segmentVerdicts(segments, tissue).trunk;
    return plainSpaces(
      segmentCellTexts({ segment: 'trunk', tissue, segments, before, norm }, colors).spoken,
    );
  };
  const [now, then] = [masses('muscle', { trunk: 25 }), masses('muscle', { trunk: 24.5 })];
  expect(cell('muscle', now, then)).toBe('Корпус: 25,0 кг, +0,5 кг');
  expect(cell('muscle', now, now)).toBe('Корпус: 25,0 кг, без изменений');
  expect(cell('muscle', [], now)).toBe('Корпус: нет данных');
  expect(cell('fat', percents('fat', { trunk: 110 }), null)).toBe(
    'Корпус: нет данных, 110% от нормы, норма · оценка',
  );
});
