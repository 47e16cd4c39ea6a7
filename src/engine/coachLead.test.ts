import {
  assignmentDays,
  blockedByLed,
  canResumeToday,
  coachIsLeading,
  isEndedByOthers,
  ledLine,
  nextLed,
} from '@/engine/coachLead';

const now = new Date(2024, 4, 15, 8);
const minutesAgo = (minutes: number) => new Date(now.getTime() - minutes * 60_000).toISOString();
const lead = { coach: true, active: true, last_at: minutesAgo(29), user_id: 'coach' };

test('a coach leads for half an hour after the last change', () => {
  const leads = [lead, { ...lead, last_at: minutesAgo(30) }, { ...lead, active: false }, null];
  expect(leads.map(each => coachIsLeading(each, now.getTime()))).toEqual([
    true,
    false,
    false,
    false,
  ]);
  expect(coachIsLeading({ ...lead, last_at: '' }, now.getTime())).toBe(false);
});

test.each([
  ['a colleague', { ...lead, user_id: 'other' }, true],
  ['the athlete alone', null, true],
  ['the coach himself', lead, false],
  ['somebody of whom the server has not told yet', undefined, false],
])('a workout that %s has finished', (_, by, answer) => {
  expect(isEndedByOthers({ status: 'done', lead: by }, 'coach')).toBe(answer);
});

test('only who recorded it goes on, on the same calendar day', () => {
  const workout = { status: 'done' as const, lead, finished_at: minutesAgo(60) };
  expect(canResumeToday(workout, 'coach', now)).toBe(true);
  expect(canResumeToday(workout, 'other', now)).toBe(false);
  expect(canResumeToday(workout, null, now)).toBe(false);
  expect(canResumeToday({ ...workout, finished_at: minutesAgo(600) }, 'coach', now)).toBe(false);
  expect(assignmentDays(['3', '1', '2'], ['1', '2'], ['2'])).toEqual(['3', '2']);
});

test('the led workout lasts until its own diary says that it ended', () => {
  const facts = {
    foreign: true,
    profileId: 'anna',
    name: 'Анна',
    activeId: 'w',
    loaded: true,
    done: 0,
    total: 12,
  };
  const led = nextLed(null, facts);
  expect(led).toEqual({ profileId: 'anna', name: 'Анна', workoutId: 'w', done: 0, total: 12 });
  const same = [
    facts,
    { ...facts, foreign: false, activeId: null },
    { ...facts, loaded: false, activeId: null },
    { ...facts, profileId: 'boris', activeId: null },
  ];
  for (const each of same) expect(nextLed(led, each)).toBe(led);
  expect(nextLed(led, { ...facts, activeId: null })).toBeNull();
  expect(nextLed(led, { ...facts, done: 1 })?.done).toBe(1);

  expect(['anna', 'boris', null].map(id => blockedByLed(led, id))).toEqual([false, true, false]);
  expect(led && ledLine(led)).toBe('Идёт: Анна · 0 из 12 подходов');
  expect(led && ledLine({ ...led, total: 0 })).toBe('Идёт: Анна');
});
