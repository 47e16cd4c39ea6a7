import {
  duration,
  durationDelta,
  fixed1,
  formatRu,
  NBSP,
  plural,
  signed,
  typo,
} from '@/foundation/language/russian';

/** No-break spaces are written as "_" in the expected texts. */
const seen = (text: string) => text.replaceAll(NBSP, '_');

test.each([
  [1234.5, 1, '1_234,5'],
  [12345.678, 2, '12_345,68'],
  [1_000_000, 1, '1_000_000'],
  [999, 1, '999'],
  [2.25, 1, '2,3'],
  [-2.25, 1, '−2,3'],
  [1.005, 2, '1'],
  [-0.04, 1, '0'],
  [0.04, 2, '0,04'],
])('formatRu(%d, %d) is %s', (value, digits, text) => {
  expect(seen(formatRu(value, digits))).toBe(text);
});

test('the signed and the fixed form round halves up', () => {
  expect([-0.04, -1.25, -2.25, 2.25].map(value => signed(value))).toEqual([
    '0',
    '−1,2',
    '−2,2',
    '+2,3',
  ]);
  expect(seen(signed(1234.5, 0))).toBe('+1_235');
  expect([2, 2.25, -0.04].map(fixed1)).toEqual(['2,0', '2,3', '0,0']);
});

test.each([
  ['Я и ты', 'Я_и_ты'],
  ['Жим 100 кг в 3 подхода', 'Жим 100_кг_в_3_подхода'],
  ['~ 5 мин', '~_5_мин'],
  ['при 80% 1ПМ', 'при 80%_1ПМ'],
  ['Отдых 90 секунд', 'Отдых 90 секунд'],
  ['3 раза, 3 раз', '3 раза, 3_раз'],
  ['225 lb, 225 lbs', '225_lb, 225 lbs'],
  ['«А он — не я»', '«А_он_— не_я»'],
])('typo binds "%s"', (text, bound) => {
  expect(seen(typo(text))).toBe(bound);
});

test('plural follows the last digits, and fractions their range', () => {
  const forms = (n: number) => plural(n, 'one', 'few', 'many');
  expect([1, 21, 101].map(forms)).toEqual(['one', 'one', 'one']);
  expect([2, 4, 22, 104, 2.5].map(forms)).toEqual(Array(5).fill('few'));
  expect([0, 5, 11, 12, 14, 111, 112, 1.5, 4.5, -1].map(forms)).toEqual(Array(10).fill('many'));
});

test('durations are whole minutes, halves up', () => {
  expect([89, 3570, 3900, -10].map(s => seen(duration(s)))).toEqual([
    '1_мин',
    '1_ч_00',
    '1_ч_05',
    '0_мин',
  ]);
  expect([30, -30, -300].map(s => seen(durationDelta(s)))).toEqual(['+1_мин', '0_мин', '−5_мин']);
});
