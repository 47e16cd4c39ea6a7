import { HINTS, hintsFor, pickHint, SCREEN_HINTS } from '@/hints/hintCatalogue';
import type { HintAccount, HintScreenFacts } from '@/hints/hintCatalogue';

const beginner: HintAccount = {
  ready: true,
  disabled: false,
  shown: [],
  experienced: false,
  doneWorkouts: 0,
  own: true,
  coach: false,
};
const workout: HintScreenFacts = {
  screen: 'workout',
  sets: 4,
  checked: 0,
  weightKnown: true,
  restTimerOn: true,
  exercises: 3,
};
const half = { ...workout, checked: 2 };
const home: HintScreenFacts = { screen: 'home', todayWorkout: true };
const summary: HintScreenFacts = { screen: 'summary', firstWorkout: true };
const athletes: HintScreenFacts = { screen: 'athletes', athletes: 1 };

test.each<[string, HintScreenFacts, Partial<HintAccount>, string | null]>([
  ['the first set', workout, {}, 'workout.values'],
  ['the first set, values answered', workout, { shown: ['workout.values'] }, 'workout.check'],
  ['no weight to change yet', { ...workout, weightKnown: false }, {}, null],
  ['half done, clock on', half, {}, 'workout.finish'],
  ['half done, clock off', { ...half, restTimerOn: false }, {}, 'workout.rest'],
  ['only warm-ups', { ...workout, sets: 0 }, {}, null],
  ['the second workout', half, { doneWorkouts: 1 }, 'workout.superset'],
  ['history unknown', workout, { doneWorkouts: null }, null],
  ['experienced, first set', workout, { experienced: true }, null],
  ['experienced, half done', half, { experienced: true }, 'workout.finish'],
  ['home', home, {}, 'home.start'],
  ['hints off', home, { disabled: true }, null],
  ['not loaded', home, { ready: false }, null],
  ['first summary', summary, { doneWorkouts: 1 }, 'summary.progress'],
  ['second summary', summary, { doneWorkouts: 2 }, null],
  ['calendar', { screen: 'calendar', plansAhead: true }, { shown: ['calendar.legend'] }, null],
  ['an athlete’s diary', workout, { own: false, coach: true }, null],
  ['the coach’s list', athletes, { own: false, coach: true }, 'athletes.open'],
  ['the list of somebody who coaches nobody', athletes, {}, null],
])('%s', (_, facts, account, key) => {
  expect(pickHint(facts, { ...beginner, ...account })?.key ?? null).toBe(key);
  expect(pickHint(facts, { ...beginner, ...account }, true)).toBeNull();
});

test('every hint has its screen', () => {
  const onScreens = Object.values(SCREEN_HINTS).flat();
  expect(onScreens.toSorted()).toEqual(HINTS.map(({ key }) => key).toSorted());
  expect([hintsFor(true).length, hintsFor(false).length]).toEqual([12, 11]);
});
