import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { addDays, dayKey } from '@/foundation/language/days';
import { createStore } from '@/foundation/store/store';
import { useWorkoutCopies } from '@/plan/calendar/actions/useWorkoutCopies';
import type { WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout, WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { primeWorkout } from '@/training-data/workoutDetailsStore';

const today = dayKey(new Date());
const tomorrow = dayKey(addDays(new Date(), 1));
const yesterday = dayKey(addDays(new Date(), -1));

function finished(id: string, exercises: number): WorkoutListItem {
  const detail = {
    id,
    profile_id: 'diary',
    title: 'Ноги тяжёлые',
    assigned_by_user_id: 'coach',
    status: 'done',
    started_at: new Date().toISOString(),
    updated_at: 'now',
    exercises: Array.from({ length: exercises }, (_, position) => ({
      id: `${id}${position}`,
      exercise_id: 'bench',
      position,
      sets: [
        { id: 'set', position: 1, completed_at: 'now' },
        { id: 'open', position: 2 },
      ],
    })),
  } as WorkoutDetail;
  if (exercises >= 0) void primeWorkout(detail);
  return detail as unknown as WorkoutListItem;
}

async function open(relationship = 'self') {
  const saved: LocalWorkout[] = [];
  const told: string[] = [];
  const store = createStore({
    templates: null,
    savePlan: (plan: LocalWorkout) => saved.push(plan),
  } as unknown as WorkoutStore);
  const session = createStore({ selectedProfile: { relationship } } as SessionContext);
  const { result, rerender } = await renderHook(
    ({ diary }: { diary: string | null }) => useWorkoutCopies(diary, text => void told.push(text)),
    {
      initialProps: { diary: 'diary' as string | null },
      wrapper: ({ children }: { children: ReactNode }) => (
        <SessionStoreContext value={session}>
          <WorkoutContext value={store}>{children}</WorkoutContext>
        </SessionStoreContext>
      ),
    },
  );
  return { saved, told, result, rerender };
}

test('a copy goes once to today or later, and not to its own day', async () => {
  const { saved, told, result } = await open();
  await act(() => result.current.copy(finished('full', 2)));
  expect([yesterday, today, tomorrow].map(result.current.canPasteOn)).toEqual([false, false, true]);
  expect(result.current.setCount).toBe(2);

  await act(async () => result.current.askWhat(tomorrow));
  await act(async () => {
    result.current.paste('sets');
    result.current.paste('sets');
  });
  expect(saved).toMatchObject([{ status: 'planned', scheduled_on: tomorrow }]);
  expect(result.current.copied).toBeNull();

  await act(() => result.current.copy(finished('empty', 0)));
  expect([result.current.copied, told.at(-1)]).toEqual([null, 'В этой тренировке нет упражнений']);
});

test.each([
  ['the athlete', 'self', null],
  ['a coach', 'coach', 'Ноги тяжёлые'],
])("%s copies a coach's workout", async (_, relationship, title) => {
  const { saved, result } = await open(relationship);
  await act(() => result.current.copy(finished('led', 1)));
  await act(async () => result.current.askWhat(tomorrow));
  await act(async () => result.current.paste('sets'));
  expect(saved).toMatchObject([{ title }]);
});

test('what was still loading for another diary is forgotten', async () => {
  let refuse: (error: Error) => void = () => undefined;
  const answer = new Promise<Response>((_, reject) => (refuse = reject));
  jest.spyOn(globalThis, 'fetch').mockReturnValue(answer);
  const { told, result, rerender } = await open();
  const unknown = { id: 'unknown', profile_id: 'diary', updated_at: 'now' } as WorkoutListItem;
  let copying = Promise.resolve();
  await act(async () => void (copying = result.current.copy(unknown)));
  expect(result.current.copying).toBe(true);
  await rerender({ diary: 'other' });
  expect(result.current.copying).toBe(false);
  refuse(new TypeError('offline'));
  await act(() => copying);
  expect(told).toEqual(['']);
});
