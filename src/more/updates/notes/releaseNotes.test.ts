import { compareVersions } from '@/more/updates/notes/compareVersions';
import { noteLines, noteTextParts } from '@/more/updates/notes/noteLines';
import { EMPTY_RELEASE_NOTES, notesSince, releaseOf } from '@/more/updates/notes/releaseNotes';

test.each([
  ['1.10', '1.9', 1],
  ['1.2', '1.2.0', 0],
  ['2.0', '10.0', -1],
  ['1.beta', '1.0', 0],
  ['1.2-rc', '1.2', 0],
  ['', '0.0.1', -1],
])('version %p against %p', (a, b, order) => {
  expect(compareVersions(a, b)).toBe(order);
});

test('a manifest may lack anything, or hold it in another form', () => {
  for (const manifest of [undefined, null, {}, { extra: 'x' }]) {
    expect(releaseOf(manifest)).toEqual(EMPTY_RELEASE_NOTES);
  }
  const old = { version: '1.1', notes: ' Старое ' };
  const releases = [old, null, { version: 2, notes: 'x' }, { version: '1.0', notes: ' \n' }];
  expect(releaseOf({ extra: { appVersion: '1.2', notes: '  ', releases } })).toEqual({
    version: '1.2',
    notes: null,
    history: [old],
  });
  expect(releaseOf({ extra: { appVersion: 5, notes: ' Новое', releases: 'x' } })).toEqual({
    version: null,
    notes: ' Новое',
    history: [],
  });
});

test('only what the user has missed is listed, newest first', () => {
  const section = (version: string) => ({ version, notes: `О ${version}` });
  const listed = (after: string | null, ...history: string[]) =>
    notesSince({ ...section('1.15'), history: history.map(section) }, after).map(
      ({ version }) => version,
    );
  expect(listed('1.2', '1.3', '1.14', '1.15', '1.1', '1.2')).toEqual(['1.15', '1.14', '1.3']);
  expect(listed(null, '1.14')).toEqual(['1.15']);
  expect(listed('1.15', '1.14')).toEqual([]);
  expect(listed('2', '1.14')).toEqual([]);
  const many = Array.from({ length: 14 }, (_, index) => `1.${index + 1}`);
  expect(listed('1.0', ...many)).toEqual(['1.15', ...many.reverse().slice(0, 9)]);
  expect(notesSince({ version: '2', notes: null, history: [section('1')] }, '0')).toEqual([]);
});

test('notes have headings, items and bold words', () => {
  expect(noteLines('### Новое\n\n - Таймер \n-5 кг\n')).toEqual([
    { kind: 'heading', text: 'Новое' },
    { kind: 'item', text: 'Таймер' },
    { kind: 'paragraph', text: '-5 кг' },
  ]);
  expect(noteTextParts('**Часы** и 2 ** 3 * 4')).toEqual([
    { text: 'Часы', bold: true },
    { text: ' и 2 ** 3 * 4', bold: false },
  ]);
});
