import { profileToRestore, stackReady } from '@/coach/frame/diaryScope';
import { endLedConfirmation, ledQuestion } from '@/coach/frame/ledQuestion';
import { athleteScreenWidth, coachPanes } from '@/coach/list/coachPanes';
import type { Profile } from '@/records/accountRecords';

const own = { id: 'own', relationship: 'self' } as Profile;
const athlete = { id: 'athlete', relationship: 'coach', subject_user_id: 'anna' } as Profile;
const claimed = { id: 'claimed', relationship: 'coach', subject_user_id: 'me' } as Profile;

test.each([
  ['(tabs)', athlete, own, 'own'],
  [undefined, athlete, own, 'own'],
  ['streak', athlete, own, 'own'],
  ['athlete', athlete, own, undefined],
  ['exercise', athlete, own, undefined],
  ['(tabs)', athlete, null, undefined],
  ['(tabs)', claimed, own, undefined],
  ['(tabs)', null, own, undefined],
])('on %s with %j open the own diary returns or not', (segment, selected, mine, restored) =>
  expect(profileToRestore(segment, selected, mine, 'me')?.id).toBe(restored),
);

test('an athlete’s workouts are read only when that diary is open and loaded', () => {
  expect(stackReady('athlete', athlete, false)).toBe(true);
  expect(stackReady('athlete', athlete, true)).toBe(false);
  expect(stackReady('athlete', own, false)).toBe(false);
  expect(stackReady(undefined, null, false)).toBe(false);
});

test.each([
  [412, 915, undefined],
  [800, 1000, { placement: 'bottom', listWidth: 367 }],
  [600, 700, { placement: 'bottom', listWidth: 281 }],
  [1200, 800, { placement: 'rail', listWidth: 420 }],
  [700, 600, { placement: 'rail', listWidth: 290 }],
])('a window of %i × %i leaves the list its place', (width, height, panes) =>
  expect(coachPanes(width, height)).toEqual(panes),
);

test.each([
  [412, 915, 412],
  [915, 412, 600],
  [884, 1104, 481],
])('in a window of %i × %i an athlete’s screen is %i wide', (width, height, room) =>
  expect(athleteScreenWidth(width, height)).toBe(room),
);

const plain = (text: string) => text.replaceAll('\u00A0', ' ');

test.each([
  [
    { done: 3, total: 8 },
    'Завершить (3 из 8 подходов) и начать свою…',
    'Завершить тренировку (3 из 8 подходов)',
  ],
  [{ done: 0, total: 8 }, 'Отменить тренировку · Анна', 'Отменить тренировку'],
  [{}, 'Завершить (сделанные подходы) и начать свою…', 'Завершить тренировку (сделанные подходы)'],
])('a led workout with %j is ended by its right name', (counts, end, sure) => {
  const led = { profileId: 'a', name: 'Анна Петрова', workoutId: 'w', ...counts };
  expect(plain(ledQuestion(led).end)).toBe(end);
  expect(plain(endLedConfirmation(led).main)).toBe(sure);
});

test('nothing is said to stay undone when everything is done', () => {
  const text = (done: number) =>
    plain(
      endLedConfirmation({ profileId: 'a', name: 'Анна', workoutId: 'w', done, total: 8 }).text,
    );
  expect([text(3), text(8)]).toEqual([
    'Запишется 3 из 8 подходов, остальные останутся несделанными. Потом начнёте свою.',
    'Запишется 8 из 8 подходов. Потом начнёте свою.',
  ]);
});
