import {
  ANATOMY,
  type BodySide,
  FIGURE_GROUPS,
  type FigureSex,
  partGroups,
  primarySide,
} from '@/foundation/figure/anatomy';
import {
  exerciseFills,
  type FigureFills,
  fillsKey,
  loadFills,
  readinessColor,
} from '@/foundation/figure/figureFills';
import { heartColor, paintFigure } from '@/foundation/figure/paintFigure';
import { themePalettes } from '@/foundation/theme/palettes';

const colors = themePalettes.dark;

test.each<[FigureSex, BodySide, parts: number, letters: number]>([
  ['male', 'front', 19, 21_607],
  ['male', 'back', 16, 18_495],
  ['female', 'front', 19, 28_736],
  ['female', 'back', 14, 20_017],
])('the %s %s is drawn from the artwork it was measured for', (sex, side, parts, letters) => {
  const view = ANATOMY[sex][side];
  expect(view.parts).toHaveLength(parts);
  expect(view.parts.reduce((sum, { d }) => sum + d.length, 0)).toBe(letters);
});

test('the shapes of a part keep their places when they are joined', () => {
  // A relative start would count from the end of the shape before it.
  const { front, back } = ANATOMY.female;
  for (const { d } of [...front.parts, ...back.parts]) expect(d).not.toMatch(/(^|[Zz])m/);
});

test('every group of a figure colours some part of it', () => {
  const groups = Object.values(ANATOMY.male).flatMap((view, index) =>
    view.parts.flatMap(({ slug }) => partGroups(slug, index === 0 ? 'front' : 'back')),
  );
  expect(new Set(groups)).toEqual(new Set(FIGURE_GROUPS));
});

test.each<[string[], BodySide]>([
  [[], 'front'],
  [['cardio'], 'front'],
  [['full_body'], 'front'],
  [['triceps', 'biceps'], 'front'],
  [['triceps', 'lats', 'chest'], 'back'],
  [['unheard_of'], 'front'],
])('%j is seen best from the %s', (groups, side) => {
  expect(primarySide(groups)).toBe(side);
});

function colored(fills: FigureFills, side: BodySide): string[] {
  const view = ANATOMY.male[side];
  const painted = paintFigure(view, side, { fills, idle: 'idle', off: 'off' });
  return view.parts.flatMap(({ slug }, index) => (painted[index]?.fill === 'red' ? slug : []));
}

test.each<[FigureFills, front: string[], back: string[]]>([
  [{ quads: 'red' }, ['adductors', 'quadriceps'], ['adductors']],
  [{ abductors: 'red' }, [], ['gluteal']],
  [{ side_delts: 'red' }, ['deltoids'], ['deltoids']],
  [{ abs: 'red', obliques: 'blue' }, ['abs'], []],
  [{ cardio: 'red', chest: 'blue' }, [], []],
])('%j colours its parts', (fills, front, back) => {
  expect(colored(fills, 'front')).toEqual(front);
  expect(colored(fills, 'back')).toEqual(back);
});

test('the whole body leaves out what is no muscle', () => {
  const red = colored({ full_body: 'red' }, 'front');
  expect(red).toHaveLength(12);
  expect(red).not.toContain('head');
});

test('only cardio makes a heart', () => {
  expect(heartColor({ cardio: 'red', chest: '' })).toBe('red');
  expect(heartColor({ cardio: 'red', chest: 'blue' })).toBeNull();
  expect(heartColor({})).toBeNull();
});

test('the heavier load and the main muscle win', () => {
  const loads = loadFills(
    [
      { groups: ['chest'], level: 'heavy' },
      { groups: ['chest', 'triceps'], level: 'light' },
    ],
    colors,
  );
  expect(loads).toEqual({ chest: colors.loadHeavy, triceps: colors.loadReady });
  expect(readinessColor(null, colors, 'hero')).toBe(colors.heroLoadReady);
  const secondary_muscles = ['chest', 'triceps', 'cardio'];
  expect(exerciseFills({ primary_muscle: 'chest', secondary_muscles }, colors)).toEqual({
    chest: colors.muscleTarget,
    triceps: colors.muscleTargetSoft,
  });
});

test('colourings are told apart by what they hold', () => {
  expect(fillsKey({ quads: 'b', chest: 'a', abs: '' })).toBe('chest:a;quads:b;');
});
