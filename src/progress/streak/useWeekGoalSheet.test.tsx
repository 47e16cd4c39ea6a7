import { act, renderHook } from '@testing-library/react-native';

import { useWeekGoalSheet } from '@/progress/streak/useWeekGoalSheet';

/** A server that answers when it is told to. */
async function openSheet() {
  const saved: number[] = [];
  const waiting: (() => void)[] = [];
  const save = (goal: number) => {
    saved.push(goal);
    return new Promise<null>(resolve => waiting.push(() => resolve(null)));
  };
  const { result } = await renderHook(() => useWeekGoalSheet({ goal: 3, save }));
  await act(() => result.current.open());
  return {
    saved,
    sheet: () => result.current.sheet,
    open: () => act(() => result.current.open()),
    pick: (goal: number) => act(() => void result.current.sheet.onPick(goal)),
    answer: () => act(async () => waiting.shift()?.()),
  };
}

test('of two choices the last one wins, however slow the server is', async () => {
  const { saved, sheet, pick, answer } = await openSheet();
  await pick(4);
  await pick(2);
  await pick(5);
  expect(sheet()).toMatchObject({ visible: true, value: 5 });
  await answer();
  expect(sheet().visible).toBe(true);
  await answer();
  expect(sheet().visible).toBe(false);
  expect(saved).toEqual([4, 5]);
});

test('a late answer leaves the sheet that was opened since', async () => {
  const { sheet, open, pick, answer } = await openSheet();
  await pick(4);
  await act(() => sheet().onClose());
  await open();
  await answer();
  expect(sheet().visible).toBe(true);
});
