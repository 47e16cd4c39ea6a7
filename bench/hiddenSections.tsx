import { act, fireEvent, screen } from '@testing-library/react-native';
import { Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { View } from 'react-native';

import { createStore } from '@/foundation/store/store';
import { ProgressScreen } from '@/progress/ProgressScreen';
import * as growth from '@/progress/training/strengthGrowth';
import { TabsLayout } from '@/shell/TabsLayout';
import * as recovery from '@/training-data/recovery';
import * as weekStreak from '@/training-data/weekStreak';

import { DiaryFrame } from '../simulation/DiaryFrame';
import { DIARIES } from '../simulation/people';
import type { Line } from './line';
import { openPhoneDiary, phoneWith, createHistoryRows } from './shared/phone';
import { sessionWithDiary } from './shared/session';

export const whoBenefits = 'batteries';

const session = sessionWithDiary({ ...DIARIES[0], id: 'diary' });

/** What the progress works out while another section is shown and the diary changes. */
export default async function hiddenSections(): Promise<Line[]> {
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'));
  const phone = phoneWith(createHistoryRows(50), null);
  await openPhoneDiary(phone);
  const store = createStore(phone.service.store.get());
  const models = [
    jest.spyOn(weekStreak, 'streakModel'),
    jest.spyOn(weekStreak, 'weekComparison'),
    jest.spyOn(recovery, 'recoveryRows'),
    jest.spyOn(growth, 'strengthGrowthRows'),
  ];
  const worked = () => models.reduce((sum, { mock }) => sum + mock.calls.length, 0);
  const settled = () => act(() => jest.advanceTimersByTimeAsync(1000));
  const nothing = () => <View />;
  await renderRouter(
    {
      _layout: () => (
        <DiaryFrame session={session} workout={store}>
          <Stack screenOptions={{ headerShown: false }} />
        </DiaryFrame>
      ),
      '(tabs)/_layout': TabsLayout,
      '(tabs)/workout': nothing,
      '(tabs)/dashboard': ProgressScreen,
      '(tabs)/plan': nothing,
      '(tabs)/athletes-tab': nothing,
      '(tabs)/more': nothing,
    },
    { initialUrl: '/dashboard' },
  );
  await settled();
  const change = () =>
    act(async () => store.set(state => ({ ...state, history: [...(state.history ?? [])] })));
  for (const model of models) model.mockClear();
  await change();
  await settled();
  if (worked() === 0) throw new Error('The progress does not follow the diary');

  await fireEvent.press(screen.getByRole('tab', { name: 'Календарь' }));
  await settled();
  for (const model of models) model.mockClear();
  await change();
  await settled();
  const lines = [
    { name: 'Models worked out by a section that nobody sees', value: worked(), limit: 0 },
  ];
  jest.restoreAllMocks();
  jest.useRealTimers();
  return lines;
}
