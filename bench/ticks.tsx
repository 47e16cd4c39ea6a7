import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { View } from 'react-native';

import { ActiveWorkoutScreen } from '@/active-workout/ActiveWorkoutScreen';
import * as running from '@/active-workout/running/useRunningWorkout';
import { WorkoutHomeScreen } from '@/home/WorkoutHomeScreen';
import * as growth from '@/progress/training/strengthGrowth';
import { useStrengthGrowth } from '@/progress/training/useStrengthGrowth';
import * as recovery from '@/training-data/recovery';
import * as weekGlance from '@/training-data/weekGlance';
import * as weekStreak from '@/training-data/weekStreak';
import * as cardTexts from '@/training-data/workout/cardTexts';
import * as setRowTexts from '@/workout-ui/set/setRowTexts';

import { DiaryFrame } from '../simulation/DiaryFrame';
import { DIARIES } from '../simulation/people';
import type { Line } from './line';
import { openPhoneDiary, phoneWith, createHistoryRows, workoutWith } from './shared/phone';
import { sessionWithDiary } from './shared/session';

export const whoBenefits = 'athletes';

const session = sessionWithDiary({ ...DIARIES[0], id: 'diary' });

/** The home and the progress stay open below the workout, as in the app. */
function Home() {
  useStrengthGrowth();
  return <WorkoutHomeScreen />;
}

/** Functions that run once whenever something of their kind is drawn or worked out. */
const watch = () => ({
  screens: [jest.spyOn(running, 'useRunningWorkout')],
  cards: [jest.spyOn(cardTexts, 'cardOverline')],
  rows: [jest.spyOn(setRowTexts, 'rowSpoken')],
  models: [
    jest.spyOn(weekStreak, 'streakModel'),
    jest.spyOn(weekGlance, 'historyByWeek'),
    jest.spyOn(recovery, 'recoveryRows'),
    jest.spyOn(growth, 'strengthGrowthRows'),
  ],
});

/** What a tick draws and works out, in a workout of 12 exercises with 5 sets after 5,000 others. */
export default async function ticks(): Promise<Line[]> {
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'));
  // The views of the test kit have no places of their own.
  Object.assign(View.prototype, { getBoundingClientRect: () => ({ top: 0, bottom: 0 }) });
  const phone = phoneWith(createHistoryRows(5000), workoutWith(12, 5));
  await openPhoneDiary(phone);
  const watched = watch();
  const spies = Object.values(watched).flat();
  await renderRouter(
    {
      _layout: () => <DiaryFrame session={session} workout={phone.service.store} />,
      workout: Home,
      'active-workout': ActiveWorkoutScreen,
    },
    { initialUrl: '/workout' },
  );
  // The router's test kit has stopped the clock, so it is moved on here.
  const settled = () => act(() => jest.advanceTimersByTimeAsync(1000));
  await act(async () => router.push('/active-workout'));
  await settled();
  if (spies.some(spy => spy.mock.calls.length === 0)) throw new Error('Something is not on screen');

  for (const spy of spies) spy.mockClear();
  const [tick] = screen.getAllByRole('button', { name: 'Отметить подход 1 выполненным' });
  if (!tick) throw new Error('There is no set to tick');
  await fireEvent.press(tick);
  await settled();
  const count = (kind: keyof typeof watched) =>
    watched[kind].reduce((sum, spy) => sum + spy.mock.calls.length, 0);
  const lines = [
    { name: 'Workout screens drawn by a tick', value: count('screens'), limit: 1 },
    { name: 'Cards drawn by a tick', value: count('cards'), limit: 1 },
    { name: 'Set rows drawn by a tick', value: count('rows'), limit: 2 },
    { name: 'Models of the diary worked out by a tick', value: count('models'), limit: 0 },
  ];
  jest.restoreAllMocks();
  jest.useRealTimers();
  return lines;
}
