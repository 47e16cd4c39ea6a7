import { fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { createStore } from '@/foundation/store/store';
import type { TemplateItem, WorkoutTemplate } from '@/records/templateTypes';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { setCard } from '@/sets/library/setLibrary';
import { SetPreview } from '@/sets/preview/SetPreview';
import type { SetsData } from '@/sets/useSetsData';
import { catalogBySlug } from '@/training-data/library/templateResolution';
import { sampleExercise } from '@/training-data/workout/workoutSamples';

import { DiaryFrame } from '../../../simulation/DiaryFrame';

const catalog = [
  sampleExercise('bench', 'weight_reps', { name: 'Жим', primary_muscle: 'chest' }),
  sampleExercise('squat', 'weight_reps', { name: 'Присед', primary_muscle: 'quads' }),
  sampleExercise('curl', 'weight_reps', { name: 'Сгибание', primary_muscle: 'biceps' }),
];
const items = catalog.map((exercise): TemplateItem => ({
  slug: exercise.slug ?? '',
  intensity: 'medium',
}));
const template = { id: 'set', name: 'Всё', focus: '', exercises: items } as WorkoutTemplate;
const data = {
  templates: [template],
  catalog,
  bySlug: catalogBySlug(catalog),
  oneRms: {},
  tired: new Set(['chest']),
  recoveryKnown: true,
  fit: { equipment: null, experience: null },
  canEdit: true,
  ownSet: () => null,
} as unknown as SetsData;

test('an opened exercise stays open when another one is left out above it', async () => {
  const session = createStore({} as SessionContext);
  const workout = createStore({} as WorkoutStore);
  const card = setCard(template, data.bySlug, data.fit);
  await renderRouter({
    index: () => (
      <DiaryFrame session={session} workout={workout}>
        <SetPreview card={card} data={data} entry="home" day="2026-01-02" />
      </DiaryFrame>
    ),
  });
  await fireEvent.press(screen.getByRole('button', { name: /^Присед/ }));
  await fireEvent.press(screen.getByRole('button', { name: 'Убрать из набора' }));
  expect(screen.queryByRole('button', { name: /Жим/ })).toBeNull();
  expect(screen.getByRole('button', { name: /^Присед/, expanded: true })).toBeOnTheScreen();
});

test.each([
  ['self', 'вес от вашего 1ПМ'],
  ['coach', 'вес от 1ПМ спортсмена'],
] as const)('in a diary opened as %s it says "%s"', async (relationship, text) => {
  const session = createStore({ selectedProfile: { relationship } } as SessionContext);
  const oneRms = { bench: 100 };
  const card = setCard(template, data.bySlug, data.fit, oneRms);
  await renderRouter({
    index: () => (
      <DiaryFrame session={session} workout={createStore({} as WorkoutStore)}>
        <SetPreview card={card} data={{ ...data, oneRms }} entry="home" day="2026-01-02" />
      </DiaryFrame>
    ),
  });
  expect(screen.getByText(new RegExp(text.replaceAll(' ', '\\s')))).toBeOnTheScreen();
});
