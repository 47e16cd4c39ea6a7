import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import type { LocalWorkout, WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { useSetsData } from '@/sets/useSetsData';
import { BUILTIN_SETS } from '@/training-data/library/builtinSets';

const session = createStore({ selectedProfile: { id: 'me' } } as SessionContext);
const workout = createStore({
  templates: null,
  catalog: [],
  catalogById: new Map(),
  oneRms: {},
  history: [],
  active: null,
  canEdit: true,
} as unknown as WorkoutStore);

const App = ({ children }: { children: ReactNode }) => (
  <SessionStoreContext value={session}>
    <WorkoutContext value={workout}>{children}</WorkoutContext>
  </SessionStoreContext>
);

test('the library with the user’s own sets; a tick of a set leaves all of it as it was', async () => {
  global.fetch = () => Promise.reject(new Error('offline'));
  const { result } = await renderHook(() => useSetsData(), { wrapper: App });
  expect(result.current.templates).toEqual(BUILTIN_SETS);

  const payload = { name: 'Мой', focus: null, exercises: [] };
  await act(async () => result.current.own.save(payload, new Map()));
  const saved = result.current.templates.at(-1);
  expect(saved).toMatchObject({ owner: 'own' });
  expect(result.current.ownSet(saved?.id ?? '')?.name).toBe('Мой');

  await act(async () => workout.set(now => ({ ...now, templates: [] })));
  expect(result.current.templates).toEqual([saved]);

  const tick = (revision: number) =>
    act(async () => workout.set(now => ({ ...now, active: { revision } as LocalWorkout })));
  await tick(1);
  const before = Object.values(result.current);
  expect(result.current.hasActive).toBe(true);
  await tick(2);
  expect(Object.values(result.current).every((part, at) => part === before[at])).toBe(true);
});
