import { act, fireEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Tabs } from 'expo-router/js-tabs';
import { renderRouter, screen } from 'expo-router/testing-library';
import type { ReactNode } from 'react';
import { Alert, Text } from 'react-native';

import { WorkoutContext } from '@/engine/useWorkout';
import { dayKey } from '@/foundation/language/days';
import { createStore } from '@/foundation/store/store';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise, WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { usePreviewActions } from '@/sets/useSetActions';
import { resolveItem } from '@/training-data/library/templateResolution';
import { sampleEntry, sampleExercise, sampleWorkout } from '@/training-data/workout/workoutSamples';
import { primeWorkout } from '@/training-data/workoutDetailsStore';

const template = {
  id: 'set',
  name: 'Верх',
  owner: 'assigned',
  note: 'Без отказа',
  program: { id: 'program', name: 'Программа', position: 1 },
} as WorkoutTemplate;
const bench = sampleExercise('bench');
const entries = [bench, null].map(exercise =>
  resolveItem({ slug: 'bench', intensity: 'medium' }, exercise),
);

function Preview() {
  const { error, start, plan } = usePreviewActions(template.id);
  return (
    <>
      <Text>{error}</Text>
      <PrimaryPill label="Начать" onPress={() => start(entries, template)} />
      <PrimaryPill label="Запланировать" onPress={() => plan(entries, template, '2026-01-02')} />
      <PrimaryPill label="Пустой" onPress={() => plan([], template, '2026-01-02')} />
    </>
  );
}

/** Opens the preview, with the library and the tabs under it. */
async function openPreview(
  relationship = 'self',
  isBlocked = false,
  active: LocalWorkout | null = null,
  rows: WorkoutListItem[] = [],
) {
  const saved: unknown[] = [];
  const session = createStore({ selectedProfile: { id: 'diary', relationship } } as SessionContext);
  const workout = createStore({
    oneRms: {},
    history: [],
    savePlan: (plan: LocalWorkout) => saved.push(plan),
    active,
    rows,
    startPlanned: async (id: string) => saved.push(id),
    addPrepared: (exercises: LocalWorkoutExercise[]) => {
      if (isBlocked) return;
      saved.push(exercises);
      workout.set(now => ({ ...now, active: sampleWorkout(exercises) }));
    },
  } as unknown as WorkoutStore);
  const App = ({ children }: { children: ReactNode }) => (
    <SessionStoreContext value={session}>
      <WorkoutContext value={workout}>{children}</WorkoutContext>
    </SessionStoreContext>
  );
  const page = (text: string) => () => <Text>{text}</Text>;
  await renderRouter(
    {
      '(tabs)/_layout': () => (
        <Tabs>
          <Tabs.Screen name="workout" />
          <Tabs.Screen name="plan" />
        </Tabs>
      ),
      '(tabs)/workout': page('Тренировка'),
      '(tabs)/plan': page('Календарь'),
      'athlete-plan': page('Календарь спортсмена'),
      sets: page('Наборы'),
      'set-preview': Preview,
      'active-workout': page('Идёт тренировка'),
    },
    { initialUrl: '/workout', wrapper: App },
  );
  await act(async () => router.push('/sets' as '/'));
  await act(async () => router.push('/set-preview' as '/'));
  return { saved, workout };
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('a started set opens the workout over the tabs', async () => {
  const { saved } = await openPreview();
  await press('Начать');
  expect(saved).toEqual([[expect.objectContaining({ exercise_id: bench.id })]]);
  expect(screen).toHavePathname('/active-workout');
  await act(async () => router.back());
  expect(screen.queryByText('Наборы')).toBeNull();
  expect(router.canDismiss()).toBe(false);
});

test.each([
  ['by its plan', bench.id, 'plan'],
  ['itself, when the plan has another exercise', 'squat', [{ exercise_id: bench.id }]],
])('what the page lists starts %s', async (_, exercise_id, started) => {
  const plan = {
    ...sampleWorkout([sampleEntry('entry', 'o', { exercise_id })]),
    id: 'plan',
    source_template_id: template.id,
    status: 'planned',
    scheduled_on: dayKey(new Date()),
    updated_at: exercise_id,
  } as object as WorkoutListItem & WorkoutDetail;
  await primeWorkout(plan);
  const { saved } = await openPreview('self', false, null, [plan]);
  await press('Начать');
  expect(saved).toMatchObject([started]);
});

test('a set stays open while the user is asked about another workout first', async () => {
  await openPreview('self', true);
  await press('Начать');
  expect(screen).toHavePathname('/set-preview');
});

test('a set that was to be added to a workout starts no other one when that has gone', async () => {
  const ask = jest.spyOn(Alert, 'alert').mockImplementation();
  const { saved, workout } = await openPreview('coach', false, sampleWorkout([]));
  await act(async () => workout.set(now => ({ ...now, active: null })));
  await press('Начать');
  expect(saved).toHaveLength(0);
  expect(ask).toHaveBeenCalled();
  await press('Начать');
  expect(saved).toHaveLength(1);
});

test('a planned set leads back to the calendar, with the coach’s note', async () => {
  const { saved } = await openPreview();
  await press('Пустой');
  expect(screen.getByText('Каталог упражнений ещё не загружен')).toBeVisible();
  await press('Запланировать');
  expect(saved).toEqual([
    expect.objectContaining({
      title: 'Верх',
      scheduled_on: '2026-01-02',
      source_template_id: 'set',
      coach_note: 'Без отказа',
    }),
  ]);
  expect(screen).toHavePathname('/plan');
  expect(router.canDismiss()).toBe(false);
});

test('what a coach plans is shown in the athlete’s calendar, at its day', async () => {
  await openPreview('coach');
  await press('Запланировать');
  expect(screen).toHavePathname('/athlete-plan');
  expect(screen).toHaveSearchParams({ day: '2026-01-02' });
});
