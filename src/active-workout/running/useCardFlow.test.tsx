import { act, renderHook } from '@testing-library/react-native';

import { useCardFlow } from '@/active-workout/running/useCardFlow';
import { sampleEntry, sampleWorkout } from '@/training-data/workout/workoutSamples';

test('the actions stay the same functions and see the workout as it was drawn last', async () => {
  const entries = ['a', 'b', 'c'].map(id => sampleEntry(id, 'oo'));
  const { result, rerender } = await renderHook(useCardFlow, {
    initialProps: sampleWorkout(entries.slice(0, 2)),
  });
  const { onTick, advance, select } = result.current;
  await rerender(sampleWorkout(entries));
  await act(() => {
    onTick('c');
    select('b');
  });
  expect(result.current).toMatchObject({ currentId: 'b', currentCard: 'b', onTick, advance });
  expect(['a', 'b', 'c'].map(result.current.isOpen)).toEqual([true, true, false]);
  await act(() => advance('c'));
  expect(['a', 'b', 'c'].map(result.current.isOpen)).toEqual([true, false, true]);
});
