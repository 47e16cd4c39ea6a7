import { performance } from 'node:perf_hooks';

import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { AthleteScreen } from '@/coach/athlete/AthleteScreen';
import { createStore } from '@/foundation/store/store';

import { DiaryFrame } from '../simulation/DiaryFrame';
import { DIARIES } from '../simulation/people';
import type { Line } from './line';
import { openPhoneDiary, phoneWith, createHistoryRows } from './shared/phone';
import { sessionWithDiary } from './shared/session';
import { median } from './shared/timing';

export const whoBenefits = 'coaches';

const ROUNDS = 25;

const session = sessionWithDiary(
  { ...DIARIES[0], id: 'diary', display_name: 'Анна', relationship: 'coach' },
  'coach',
);

/** How much longer a coach waits for an athlete who has trained for years; the diary has been read. */
export default async function athletePage(): Promise<Line[]> {
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'));
  const phones = [50, 5000].map(count => phoneWith(createHistoryRows(count), null));
  for (const phone of phones) await openPhoneDiary(phone);
  const diaries = phones.map(({ service }) => service.store.get());
  const [first] = diaries;
  if (!first) throw new Error('There is no diary');
  const store = createStore(first);
  await renderRouter(
    {
      _layout: () => <DiaryFrame session={session} workout={store} />,
      index: () => null,
      athlete: AthleteScreen,
    },
    { initialUrl: '/' },
  );
  const settled = () => act(() => jest.advanceTimersByTimeAsync(1000));
  const times = diaries.map((): number[] => []);
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [index, diary] of diaries.entries()) {
      // A copy of the list, because for a list that was shown before much is remembered.
      store.set({ ...diary, history: diary.history?.map(row => ({ ...row })) });
      const start = performance.now();
      await act(async () => router.push('/athlete?id=diary'));
      times[index]?.push(performance.now() - start);
      if (!screen.queryByText('На этой неделе 0 из 3')) throw new Error('The athlete is not shown');
      await settled();
      await act(async () => router.back());
      await settled();
    }
  }
  jest.restoreAllMocks();
  jest.useRealTimers();
  const [few = NaN, many = NaN] = times.map(median);
  return [
    { name: 'Opening an athlete with 5000 workouts to one with 50', value: many / few, limit: 1.5 },
  ];
}
