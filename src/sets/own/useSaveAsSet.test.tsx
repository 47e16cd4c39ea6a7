import { fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { WorkoutContext } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { ownTemplateStore, takeOwnSetNotice } from '@/sets/own/ownTemplateStore';
import { useSaveAsSet } from '@/sets/own/useSaveAsSet';
import { sampleEntry } from '@/training-data/workout/workoutSamples';

const session = createStore({ selectedProfile: { id: 'me' } } as SessionContext);
const workout = createStore({
  canEdit: true,
  catalogById: new Map(),
  templates: null,
} as unknown as WorkoutStore);
const exercises = [
  sampleEntry('a', 'xx', { superset_group: 1 }),
  sampleEntry('b', 'x', { superset_group: 1 }),
  sampleEntry('c', 'w'),
];

function Summary() {
  const { canSave, open, element } = useSaveAsSet();
  return (
    <>
      <Text onPress={() => open(exercises, 'н'.repeat(150), 'из тренировки 5 янв')}>Открыть</Text>
      <Text>{canSave([sampleEntry('c', 'w')]) ? 'Можно' : 'Нельзя'}</Text>
      {element}
    </>
  );
}

test('a set keeps a name that the server takes, also when the field was emptied', async () => {
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'));
  await renderRouter(
    {
      index: () => (
        <SessionStoreContext value={session}>
          <WorkoutContext value={workout}>
            <Summary />
          </WorkoutContext>
        </SessionStoreContext>
      ),
      sets: () => <Text>Наборы</Text>,
    },
    { initialUrl: '/' },
  );
  expect(screen.getByText('Нельзя')).toBeOnTheScreen();
  await fireEvent.press(screen.getByText('Открыть'));
  expect(screen.getByText(/^2\s+упражнения · 1\s+суперсет · из тренировки/)).toBeOnTheScreen();

  const field = screen.getByLabelText('Название набора');
  const save = screen.getByRole('button', { name: 'Сохранить набор' });
  const kept = () => ownTemplateStore.store.get().me?.shown ?? [];
  await fireEvent.changeText(field, '  ');
  expect(save).toBeDisabled();
  await fireEvent(field, 'submitEditing');
  expect(kept()).toEqual([]);
  await fireEvent.changeText(field, '');
  await fireEvent(field, 'submitEditing');
  expect(kept()).toMatchObject([{ set: { name: 'н'.repeat(120) } }]);
  // After saving, the library opens and tells that the template was saved.
  expect(screen).toHavePathname('/sets');
  expect(takeOwnSetNotice()).toMatchObject({ kind: 'saved', diaryId: 'me' });
});
