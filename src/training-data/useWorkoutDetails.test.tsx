import { act, renderHook, waitFor } from '@testing-library/react-native';
import { useEffect } from 'react';

import { DAY_MS } from '@/foundation/language/days';
import type { Measurement } from '@/records/accountRecords';
import type { CatalogExercise, WorkoutListItem } from '@/records/workoutRecords';
import { forgetOneRmHistory } from '@/training-data/oneRmHistoryStore';
import {
  useLatestWithSegments,
  useNextWithSegments,
  useSegmentsOf,
} from '@/training-data/useSegments';
import {
  DETAILS_RETRY_MS,
  useOneRmHistories,
  useRecentRecovery,
  useWorkoutDetails,
} from '@/training-data/useWorkoutDetails';
import { primeWorkout } from '@/training-data/workoutDetailsStore';

const catalog = new Map([
  ['bench', { id: 'bench', kind: 'weight_reps', primary_muscle: 'chest' } as CatalogExercise],
]);

// All workouts get the same time, because the order of the list depends on it.
const TODAY = new Date().toISOString();

const done = (id: string) =>
  ({
    id,
    profile_id: 'p',
    status: 'done',
    started_at: TODAY,
    updated_at: 'v1',
  }) as WorkoutListItem;

const measurements = (...ids: string[]) => ids.map(id => ({ id }) as Measurement);

const server = {
  online: true,
  asked: [] as string[],
  oneRm: 100,
  version: undefined as string | undefined,
};

function answer(path: string): unknown {
  const id = path.split('/')[2];
  if (path.endsWith('/segments')) {
    const tissue_type = id?.startsWith('muscle') ? 'muscle' : 'fat';
    return { items: [{ segment: 'trunk', tissue_type, mass_kg: 20 }] };
  }
  if (path.includes('/one-rms/'))
    return {
      items: [{ recorded_at: '2026', one_rm_kg: server.oneRm }],
      history_version: server.version,
    };
  const sets = [{ position: 1, set_type: 'working', completed_at: 'x' }];
  return { ...done(id ?? ''), exercises: [{ exercise_id: 'bench', sets }] };
}

beforeEach(() => {
  Object.assign(server, { online: true, asked: [], oneRm: 100, version: undefined });
  globalThis.fetch = async (input: string | URL | Request) => {
    const path = new URL(input instanceof Request ? input.url : input).pathname;
    server.asked.push(path);
    if (!server.online) throw new TypeError('Network request failed');
    return new Response(JSON.stringify(answer(path)), {
      headers: { 'content-type': 'application/json' },
    });
  };
});

afterEach(() => jest.useRealTimers());

test('recovery is computed when the workouts arrive, and not again for an equal list', async () => {
  const hook = await renderHook(
    ({ history }: { history: WorkoutListItem[] }) => useRecentRecovery(history, catalog),
    { initialProps: { history: [done('r1'), done('r2')] } },
  );
  await waitFor(() => expect(hook.result.current.loading).toBe(false));
  const { rows } = hook.result.current;
  expect(rows).toMatchObject([{ muscle: 'chest' }]);

  await hook.rerender({ history: [done('r1'), done('r2')] });
  expect(hook.result.current.rows).toBe(rows);
  expect(server.asked).toHaveLength(2);
});

test('the next day a muscle is a day further, without a new workout', async () => {
  jest.useFakeTimers();
  const history = [done('night')];
  const hook = await renderHook(() => useRecentRecovery(history, catalog));
  await waitFor(() => expect(hook.result.current.rows).toMatchObject([{ passed: 0 }]));
  await act(async () => jest.advanceTimersByTime(DAY_MS));
  expect(hook.result.current.rows).toMatchObject([{ passed: 1 }]);
});

test('workouts that failed are tried again by themselves', async () => {
  jest.useFakeTimers();
  server.online = false;
  const items = [done('f1')];
  const hook = await renderHook(() => useWorkoutDetails(items));
  await waitFor(() => expect(hook.result.current).toMatchObject({ failed: true, loading: false }));

  server.online = true;
  await act(async () => jest.advanceTimersByTime(DETAILS_RETRY_MS));
  await waitFor(() => expect(hook.result.current).toMatchObject({ failed: false, complete: true }));
  expect(hook.result.current.details).toMatchObject([{ id: 'f1' }]);
});

test('a workout that somebody else loads between drawing and asking is shown too', async () => {
  const items = [done('late')];
  const hook = await renderHook(() => {
    useEffect(() => void primeWorkout({ ...done('late'), note: null, coach_note: null }), []);
    return useWorkoutDetails(items);
  });
  await waitFor(() =>
    expect(hook.result.current).toMatchObject({ loading: false, complete: true }),
  );
  expect(server.asked).toEqual([]);
});

test('nothing to load is complete at once', async () => {
  const hook = await renderHook(() => useWorkoutDetails(null));
  expect(hook.result.current).toEqual({
    details: [],
    loading: false,
    complete: true,
    failed: false,
  });
});

test('a history is asked again after it was forgotten', async () => {
  const hook = await renderHook(() => useOneRmHistories('p', ['bench'], {}, { bench: 'v1' }));
  await waitFor(() =>
    expect(hook.result.current.histories.bench).toMatchObject([{ one_rm_kg: 100 }]),
  );
  server.oneRm = 105;
  await act(() => forgetOneRmHistory('p', 'bench'));
  await waitFor(() =>
    expect(hook.result.current.histories.bench).toMatchObject([{ one_rm_kg: 105 }]),
  );
  expect(hook.result.current.loading).toBe(false);
});

test('a history that failed is tried again by itself', async () => {
  jest.useFakeTimers();
  server.online = false;
  const hook = await renderHook(() => useOneRmHistories('p', ['row'], {}, { row: 'v1' }));
  await waitFor(() => expect(hook.result.current.loading).toBe(false));
  server.online = true;
  await act(async () => jest.advanceTimersByTime(DETAILS_RETRY_MS));
  await waitFor(() => expect(hook.result.current.histories.row).toHaveLength(1));
});

test('an older history stands in only until the server answers again', async () => {
  jest.useFakeTimers();
  const hook = await renderHook(
    ({ version }: { version: string }) => useOneRmHistories('p', ['squat'], {}, { squat: version }),
    { initialProps: { version: 'v1' } },
  );
  const shows = (oneRm: number) =>
    waitFor(() =>
      expect(hook.result.current).toMatchObject({
        histories: { squat: [{ one_rm_kg: oneRm }] },
        loading: false,
      }),
    );
  await shows(100);
  Object.assign(server, { online: false, oneRm: 105 });
  await hook.rerender({ version: 'v2' });
  await shows(100);
  server.online = true;
  await act(async () => jest.advanceTimersByTime(DETAILS_RETRY_MS));
  await shows(105);
});

test('where only the maximum is known, its history holds until that changes', async () => {
  server.version = 'of the server';
  const hook = await renderHook(
    ({ oneRm }: { oneRm: number }) => useOneRmHistories('p', ['dip'], { dip: oneRm }),
    { initialProps: { oneRm: 100 } },
  );
  for (const oneRm of [100, 105]) {
    server.oneRm = oneRm;
    await hook.rerender({ oneRm });
    await waitFor(() =>
      expect(hook.result.current).toMatchObject({
        histories: { dip: [{ one_rm_kg: oneRm }] },
        loading: false,
      }),
    );
  }
  expect(server.asked).toHaveLength(2);
});

test('the nearest measurement with the tissue is searched one by one, twelve at most', async () => {
  const list = measurements('muscle0', 'muscle1', 'fat2', 'fat3');
  const latest = await renderHook(() => useLatestWithSegments('token', list, 3, 'muscle'));
  await waitFor(() => expect(latest.result.current.measurement?.id).toBe('muscle1'));
  expect(server.asked).toHaveLength(3);

  const next = await renderHook(() => useNextWithSegments('token', list, 1, 'fat'));
  expect(next.result.current.measurement?.id).toBe('fat2');

  const many = measurements('muscle', ...Array.from({ length: 19 }, (_, at) => `fat-${at}`));
  server.asked = [];
  const far = await renderHook(() => useLatestWithSegments('token', many, 19, 'muscle'));
  await waitFor(() => expect(far.result.current.loading).toBe(false));
  expect(far.result.current.measurement).toBeNull();
  expect(server.asked).toHaveLength(12);
  const none = await renderHook(() => useLatestWithSegments('token', many, -1, 'muscle'));
  expect(none.result.current).toEqual({ measurement: null, segments: null, loading: false });
});

test('segments that cannot be loaded end as failed, not as loading', async () => {
  server.online = false;
  const hook = await renderHook(() => useSegmentsOf('token', ['gone1', 'gone2']));
  await waitFor(() => expect(hook.result.current.loading).toBe(false));
  expect(hook.result.current).toEqual({ byId: {}, loading: false, failed: true });
});
