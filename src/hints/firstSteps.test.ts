import { FIRST_STEPS_KEYS, firstSteps, firstStepsView } from '@/hints/firstSteps';
import type { FirstStepsFacts } from '@/hints/firstSteps';

type Key = keyof typeof FIRST_STEPS_KEYS;

const facts = (patch: Partial<FirstStepsFacts>, ...keys: Key[]): FirstStepsFacts => ({
  role: 'self',
  done: 0,
  onboarded: false,
  planAhead: false,
  doneFromCoach: false,
  planDays: null,
  coachName: null,
  coachPlan: null,
  athletes: 0,
  shown: key => keys.some(name => FIRST_STEPS_KEYS[name] === key),
  ...patch,
});

test.each<[string, FirstStepsFacts, string]>([
  ['a new user', facts({}), 'cur:onboarding todo:start todo:progress'],
  ['after the onboarding', facts({ onboarded: true }), 'cur:week todo:start todo:progress'],
  ['with a plan', facts({ onboarded: true, planAhead: true }), 'done:plan cur:start todo:progress'],
  [
    'after a workout of one’s own choice',
    facts({ onboarded: true, done: 1 }),
    'cur:week done:start todo:progress',
  ],
  [
    'after the planned workout',
    facts({ onboarded: true, planAhead: true, done: 1 }),
    'done:plan done:start cur:progress',
  ],
  [
    'after a week that was missed',
    facts({ onboarded: true, hadPlan: true }),
    'cur:week todo:start todo:progress',
  ],
  [
    'after a planned week with one workout',
    facts({ onboarded: true, hadPlan: true, done: 1 }),
    'done:plan done:start cur:progress',
  ],
  [
    'after three workouts without any plan',
    facts({ onboarded: true, done: 3 }),
    'done:onboarding done:start cur:progress',
  ],
  [
    'whose only plan is deleted after the last step',
    facts({ onboarded: true, done: 1 }, 'progressVisited', 'finished'),
    'done:onboarding done:start done:progress',
  ],
  [
    'progress seen',
    facts({ onboarded: true, planAhead: true, done: 1 }, 'progressVisited'),
    'done:plan done:start done:progress',
  ],
  ['a coached athlete', facts({ role: 'coached' }), 'done:plan cur:start todo:progress'],
  [
    'an athlete with a plan',
    facts({ role: 'coached', coachPlan: 'Пн · Ноги' }),
    'done:plan cur:plan todo:progress',
  ],
  [
    'an athlete after a workout of his own',
    facts({ role: 'coached', done: 1 }),
    'done:plan cur:start todo:progress',
  ],
  [
    'an athlete whose coach has left after a planned workout',
    facts({ role: 'coached', done: 1, doneFromCoach: true, lacksCoach: true }),
    'cur:coach done:start todo:progress',
  ],
  ['a new coach', facts({ role: 'coach' }), 'cur:athletes todo:assign todo:athlete'],
  [
    'a coach without athletes any more',
    facts({ role: 'coach' }, 'coachAssigned', 'coachViewed'),
    'cur:athletes todo:assign todo:athlete',
  ],
  [
    'a coach who has assigned a workout',
    facts({ role: 'coach', athletes: 1 }, 'coachAssigned'),
    'done:athletes done:assign cur:athlete',
  ],
])('%s', (_, given, steps) => {
  const told = firstSteps(given).map(({ state, target }) => `${state}:${target}`);
  expect(told.join(' ')).toBe(steps);
});

test('the card is for those who begin, and goes once it is finished and seen', () => {
  const kind = (...args: Parameters<typeof firstStepsView>) => firstStepsView(...args)?.kind;
  const all = { onboarded: true, planAhead: true, done: 1 };
  expect(firstStepsView(facts({}))).toMatchObject({ kind: 'card', count: 0 });
  expect(kind(facts({ done: 1 }))).toBeUndefined();
  expect(firstStepsView(facts({ done: 1 }, 'started'))).toMatchObject({ kind: 'card', count: 1 });
  expect(kind(facts({}, 'hidden'))).toBeUndefined();
  expect(kind(facts(all, 'started', 'progressVisited'))).toBe('finished');
  const seen = facts(all, 'started', 'progressVisited', 'finished');
  expect([kind(seen), kind(seen, true)]).toEqual([undefined, 'finished']);
});
