import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { createStore } from '@/foundation/store/store';
import { useFirstWeek } from '@/onboarding/first-week/useFirstWeek';
import { weekAnswers } from '@/onboarding/first-week/weekAnswers';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';

import { DiaryFrame } from '../../../simulation/DiaryFrame';

const session = createStore({} as SessionContext);
const workout = createStore({ catalog: [], oneRms: {} } as unknown as WorkoutStore);
const around = ({ children }: { children: ReactNode }) => (
  <DiaryFrame session={session} workout={workout}>
    {children}
  </DiaryFrame>
);

afterEach(() => jest.useRealTimers());

test('a week that is left open overnight begins on the day of saving', async () => {
  jest.useFakeTimers({ now: new Date(2026, 2, 4, 12), doNotFake: ['nextTick', 'setImmediate'] });
  const answers = weekAnswers(null);
  const { result } = await renderHook(() => useFirstWeek(answers), { wrapper: around });
  const shown = () => result.current.week?.slots[0]?.day;
  const saved = () => result.current.weekNow()?.slots[0]?.day;
  expect([shown(), saved()]).toEqual(['2026-03-04', '2026-03-04']);
  jest.setSystemTime(new Date(2026, 2, 5, 8));
  expect(saved()).toBe('2026-03-05');
  await act(async () => jest.advanceTimersByTime(60_000));
  expect([shown(), saved()]).toEqual(['2026-03-05', '2026-03-05']);
});
