import { makePlate, radiusOf, stateOf } from '@/workout-ui/plateState';

const draw = makePlate(false, 'teal', 'grey', 'ice');
const drawn = (done: number, planned: number, current = false, frozen = false) => {
  const { slot, dash, groove, rim, grip, fill } = draw(stateOf(done, planned, current, frozen));
  const parts = { slot, dash, groove, rim, grip };
  const names = Object.entries(parts).flatMap(([name, path]) => (path ? name : []));
  return [radiusOf(stateOf(done, planned, current, frozen)), fill, ...names];
};

test.each([
  ['nothing done', drawn(0, 4), [0, '', 'slot', 'dash']],
  ['the current exercise', drawn(0, 4, true), [0, '', 'slot']],
  ['one of four', drawn(1, 4), [4.875, 'teal', 'slot', 'groove']],
  ['three of four', drawn(3, 4), [7.625, 'teal', 'slot', 'groove', 'grip']],
  ['all', drawn(4, 4), [11, 'teal', 'groove', 'grip']],
  ['more than planned', drawn(5, 4), [11, 'teal', 'rim', 'grip']],
  ['sets without a plan', drawn(3, 0), [11, 'teal', 'rim', 'grip']],
  ['frozen', drawn(2, 4, true, true), [11, 'ice', 'groove', 'grip']],
])('the plate of %s', (_, plate, expected) => {
  expect(plate).toEqual(expected);
});

test('competition plates take the colour of their quarter and have no grips', () => {
  const plate = makePlate(true, 'teal', 'grey', 'ice');
  const plates = [1, 2, 4, 5].map(done => plate(stateOf(done, 4, false, false)));
  expect(plates.map(({ fill }) => fill)).toEqual(['#e9ecf1', '#3f9e5a', '#2f6fd0', '#d64545']);
  expect(plates.some(({ grip }) => grip)).toBe(false);
});
