import { fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';

import { SetEditor } from '@/coach/assign/issuing/SetEditor';
import { WorkoutContext } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import type { IssuedTemplateUpdate } from '@/records/operationTypes';
import type { TemplateRecord } from '@/records/templateTypes';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { sampleExercise } from '@/training-data/workout/workoutSamples';

const session = createStore({ selectedProfile: { display_name: 'Анна' } } as SessionContext);
const catalogById = new Map(['Жим', 'Тяга'].map(name => [name, sampleExercise(name)]));

/** An issued template with one set of each exercise. */
const issued = (press: number, row: number): TemplateRecord => ({
  id: 'issued',
  name: 'Верх',
  source_template_id: 'source',
  exercises: Object.entries({ Жим: press, Тяга: row }).map(([exercise_id, kg]) => ({
    exercise_id,
    sets: [{ target_weight_kg: kg, target_reps_min: 5, target_reps_max: 5 }],
  })),
});
const kgIn = ({ exercises = [] }: Pick<TemplateRecord, 'exercises'>) =>
  exercises.map(({ sets }) => sets?.[0]?.target_weight_kg);

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('loads that another phone has changed are shown with the typed ones before they are saved', async () => {
  const sent: IssuedTemplateUpdate[] = [];
  let isOnline = false;
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    const written = JSON.parse(init?.body as string) as IssuedTemplateUpdate;
    sent.push(written);
    const knows = written.seen?.some(one => kgIn(one)[1] === 45);
    return knows
      ? Response.json(issued(60, 45))
      : Response.json({ detail: 'Набор уже изменён на другом устройстве' }, { status: 409 });
  });
  const workout = createStore({
    catalogById,
    templates: [issued(50, 40)],
    templatesAskedAt: 1,
    applyTemplate: jest.fn(),
    async refreshTemplates() {
      if (isOnline)
        workout.set(now => ({ ...now, templates: [issued(50, 45)], templatesAskedAt: 2 }));
    },
  } as unknown as WorkoutStore);
  await renderRouter({
    index: () => (
      <SessionStoreContext value={session}>
        <WorkoutContext value={workout}>
          <SetEditor
            profileId="anna"
            choices={{ own: [], system: [], issued: [] }}
            edited={issued(50, 40)}
          />
        </WorkoutContext>
      </SessionStoreContext>
    ),
    athlete: () => null,
  });

  await fireEvent.press(screen.getByText('Жим'));
  await fireEvent.changeText(screen.getByLabelText('Подход 1, Кг'), '60');
  await press('Готово');
  await press('Сохранить изменения');
  expect(screen.getByText('Набор уже изменён на другом устройстве')).toBeOnTheScreen();

  isOnline = true;
  await press('Сохранить изменения');
  expect(screen.getByText(/Показываем его с вашими правками/)).toBeOnTheScreen();
  await press('Сохранить изменения');
  expect(sent.map(kgIn)).toEqual([
    [60, 40],
    [60, 40],
    [60, 45],
  ]);
  expect(screen).toHavePathname('/athlete');
});
