import { act, renderHook } from '@testing-library/react-native';

import { useNoteDraft } from '@/exercises/technique/useNoteDraft';

let leave = () => {};
jest.mock('@/platform/appState', () => ({
  onBackground: (listener: () => void) => {
    leave = listener;
    return () => {};
  },
}));

test('a note that was left with the cursor in it goes on as another window has left it', async () => {
  const saved: string[] = [];
  const save = (text: string) => void saved.push(text.trim());
  const { result, rerender } = await renderHook(
    ({ note }: { note: string }) => useNoteDraft({ note, save } as never),
    { initialProps: { note: 'Локти' } },
  );
  const type = (text: string) => act(async () => result.current.field.onChangeText(text));
  const shown = () => result.current.field.value;
  await act(async () => result.current.field.onFocus());
  await type('Локти вниз');
  await act(async () => leave());
  expect(saved).toEqual(['Локти вниз']);
  await rerender({ note: 'Локти вниз, пауза' });
  expect(shown()).toBe('Локти вниз, пауза');
  await type('Локти вниз, пауза ');
  await act(async () => leave());
  expect(shown()).toBe('Локти вниз, пауза ');
});
