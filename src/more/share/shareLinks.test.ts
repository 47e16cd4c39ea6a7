import { NBSP } from '@/foundation/language/russian';
import {
  androidShareIntent,
  describeSets,
  linkFor,
  shareSystemPath,
  tokenFrom,
} from '@/more/share/shareLinks';

const token = 'abcDEF_123-ghijklmnopqrs';

test.each([
  [`#token=${token}`, token],
  [`web=1&token=${token}`, token],
  [`#token=%61${token.slice(1)}`, token],
  [`#token=${'a'.repeat(128)}`, 'a'.repeat(128)],
  [`#token=${'a'.repeat(129)}`, ''],
  [`#token=${'a'.repeat(19)}`, ''],
  [`#token=${token}&token=${token}`, ''],
  [`#token=${token}!`, ''],
  [`#token=${token}%0A`, ''],
  ['', ''],
])('the fragment "%s" holds "%s"', (fragment, held) => {
  expect(tokenFrom(fragment)).toBe(held);
});

test.each([
  [`vandelorix://share#token=${token}`, `/share#token=${token}`],
  [`vandelorix:///share#token=${token}`, `/share#token=${token}`],
  ['vandelorix://share#token=short', '/share'],
  ...[
    `vandelorix:/share#token=${token}`,
    `vandelorix:////share#token=${token}`,
    `Vandelorix://share#token=${token}`,
    `vandelorix://share?a=1#token=${token}`,
    'vandelorix://share',
    `https://example.com/share#token=${token}`,
  ].map(url => [url, url]),
])('the link %s opens %s', (url, path) => {
  expect(shareSystemPath(url)).toBe(path);
});

test('a link of the own server leads to the web app, any other stays', () => {
  const build = { server: 'https://api.example.com', webApp: 'https://example.com' };
  expect(linkFor('https://api.example.com', token, build)).toBe(
    `https://example.com/share#token=${token}`,
  );
  expect(linkFor('http://192.168.0.5:8080', token, build)).toBe(
    `http://192.168.0.5:8080/share#token=${token}`,
  );
});

test('the Android link carries the web link as its way out', () => {
  const intent = androidShareIntent('https://example.com', token);
  const fallback = /browser_fallback_url=([^;]+);end$/.exec(intent)?.[1] ?? '';
  expect(fallback).not.toMatch(/[#&/]/);
  expect(decodeURIComponent(fallback)).toBe(`https://example.com/share#token=${token}&web=1`);
  expect(() => androidShareIntent('https://example.com', 'a;b')).toThrow('Invalid share token');
});

test.each([
  [[], ''],
  [[{}], 'Без цели'],
  [[{}, {}], '2 × Без цели'],
  [[{ target_reps_min: 8, target_reps_max: 8, target_duration_s: 0 }], '8'],
  [[{ target_reps_max: 10 }], '10'],
  [[{ target_weight_kg: 60, target_weight_max_kg: 70 }], '60–70 кг'],
  [[{ target_reps_min: 5, target_weight_kg: 0 }, { target_distance_m: 500 }], '5 · 0 кг / 500_м'],
])('the targets %j read "%s"', (sets, text) => {
  expect(describeSets(sets).replaceAll(NBSP, '_')).toBe(text);
});
