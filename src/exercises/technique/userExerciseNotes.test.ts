import { cleanNote, mergeNotes, parseStoredNotes } from '@/exercises/technique/userExerciseNotes';

test('a note is trimmed first, then cut, but not below the length that it had', () => {
  expect(cleanNote(`\n\u00A0 ${'я'.repeat(2001)}`)).toHaveLength(2000);
  expect(cleanNote('я'.repeat(2600), 'я'.repeat(2500))).toHaveLength(2500);
  expect(mergeNotes({ a: 'сиденье 4', b: 'хват' }, { a: '', c: 'пауза' })).toEqual({
    b: 'хват',
    c: 'пауза',
  });
});

test.each([
  ['null', null],
  ['{', null],
  ['', null],
  ['[]', { notes: {}, pending: {} }],
  ['{"notes":{"a":"x","b":1},"pending":{"a":""}}', { notes: {}, pending: { a: '' } }],
])('a stored record %s', (text, record) => {
  expect(parseStoredNotes(text)).toEqual(record);
});
