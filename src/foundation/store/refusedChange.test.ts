import { ApiError } from '@/api/errors';
import { signedIn } from '@/foundation/store/currentAccountStore';
import {
  tellRefused,
  tellConflict,
  tellUnreadRefusals,
} from '@/foundation/store/refusedChangeService';
import { dialogQueue, dismissingButton } from '@/platform/dialogQueue';
import { disk } from '@/platform/disk';

/** The text that is read while somebody uses the phone; he begins with what the phone has kept for him. */
async function readBy(account: string | null) {
  signedIn.set({ account });
  await new Promise(setImmediate);
  return dialogQueue.open()?.message ?? '';
}

test('what was read in one browser tab is not told in another one again', async () => {
  const readers: (() => unknown)[] = [];
  disk.onChangedElsewhere = readAgain => void readers.push(readAgain);
  tellUnreadRefusals();
  await readBy('vera');
  tellConflict('Талия 90 см');
  await Promise.all(readers.map(readAgain => readAgain()));
  expect(dialogQueue.open()?.message).toMatch(/^Талия/);
  await disk.remove('vandelorix.unsaved.v1.vera');
  await Promise.all(readers.map(readAgain => readAgain()));
  expect(dialogQueue.open()).toBeNull();
});

test('what was refused is told until its author has pressed a button, and to nobody else', async () => {
  tellUnreadRefusals();
  await readBy('anna');
  tellRefused('Вес 80 кг', new ApiError(422, 'no'));
  expect(await readBy('boris')).toBe('');
  tellConflict('Талия 90 см');
  expect(await readBy(null)).toBe('');

  expect(await readBy('anna')).toMatch(/^Вес 80 кг\n.+$/);
  tellConflict('Шаг веса: 5 кг');
  const question = dialogQueue.open();
  expect(question?.message).toMatch(/^Вес 80 кг\n.+\n\nШаг веса: 5 кг\n.+$/);
  expect(question && dismissingButton(question)).toBeUndefined();
  // Nothing can be copied here, so nothing counts as read.
  if (question) dialogQueue.answer(question, question.buttons[0]);
  expect(await readBy('anna')).toBe(question?.message);
  const again = dialogQueue.open();
  if (again) dialogQueue.answer(again, again.buttons.at(-1));
  expect([await readBy('boris'), await readBy('anna')]).toEqual([
    expect.stringMatching(/^Талия/),
    '',
  ]);
});
