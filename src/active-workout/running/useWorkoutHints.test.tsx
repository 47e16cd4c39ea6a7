import { act, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { useCardFlow } from '@/active-workout/running/useCardFlow';
import { useWorkoutHints } from '@/active-workout/running/useWorkoutHints';
import { createStore } from '@/foundation/store/store';
import { useToast } from '@/foundation/toast/useToast';
import type { TrainingPreferences } from '@/records/workoutRecords';
import type { LocalWorkout, WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { preferencesStore } from '@/training-data/goals/preferencesStore';
import { sampleEntry, sampleWorkout } from '@/training-data/workout/workoutSamples';
import { workoutTotals } from '@/training-data/workout/workoutTotals';

import { DiaryFrame } from '../../../simulation/DiaryFrame';

const own = { id: 'own', relationship: 'self' };
const session = createStore({
  session: { user: { id: 'anna' } },
  profiles: [own],
  archivedProfiles: [],
  selectedProfile: own,
} as unknown as SessionContext);
const workout = createStore({ history: [{ status: 'done' }] } as WorkoutStore);

function Running({ now }: { now: LocalWorkout }) {
  const inputs = { workout: now, flow: useCardFlow(now), views: [], planned: 3, toast: useToast() };
  const totals = workoutTotals(now, new Map());
  return useWorkoutHints({ ...inputs, totals, canEdit: true, alone: false, wide: false }).card;
}

beforeEach(() => {
  preferencesStore.remember('own', { equipment: [] } as unknown as TrainingPreferences);
  jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => Response.json({ disabled: false, shown: [] }));
});

test.each([
  [[null, null, null], true],
  [[null, null, null, 1, 1], true],
  [[1, 1, null, null, null], false],
  [[1, 1, 2, 2], false],
  [[null, 1, 1], false],
])('in the groups %j the first card’s menu offers to join: %s', async (groups, isHinted) => {
  const entries = groups.map((superset_group, at) => sampleEntry(`${at}`, 'o', { superset_group }));
  await renderRouter(
    {
      index: () => (
        <DiaryFrame session={session} workout={workout}>
          <Running now={sampleWorkout(entries)} />
        </DiaryFrame>
      ),
    },
    { initialUrl: '/' },
  );
  await act(() => jest.advanceTimersByTimeAsync(50));
  expect(screen.queryByText(/Объединить в.суперсет/) !== null).toBe(isHinted);
});
