import type { ApiError } from '@/api/errors';
import { typo } from '@/foundation/language/russian';
import { signedIn } from '@/foundation/store/currentAccountStore';
import { messageOf } from '@/foundation/store/failures';
import { parseStored } from '@/foundation/store/storedValue';
import { createTextStorage } from '@/foundation/store/textStorageService';
import { copyText } from '@/platform/clipboard';
import { showDialog } from '@/platform/dialog';
import { dialogQueue, type DialogRequest } from '@/platform/dialogQueue';
import { disk } from '@/platform/disk';

const KEY = 'vandelorix.unsaved.v1.';
const texts = createTextStorage(disk);

/** What the account that uses the phone has yet to read. */
let told: readonly string[] = [];
let question: DialogRequest | null = null;

const CHANGED_ELSEWHERE = 'Это успели изменить на другом устройстве: осталось как там.';

/** A change was refused for good. */
export const tellRefused = (what: string, refusal: ApiError): void =>
  tellUnsaved(what, messageOf(refusal));

/** Another device changed the same before this change arrived. */
export const tellConflict = (what: string): void => tellUnsaved(what, CHANGED_ELSEWHERE);

/**
 * The user learns that a change was not saved, whichever screen is open by then. `what` names it with
 * the typed values: they stand nowhere else any more, so they can be copied.
 */
function tellUnsaved(what: string, reason: string): void {
  tell([...told, `${what}\n${typo(reason)}`]);
}

/** Kept on the phone until somebody has pressed a button, because the app may end before he has read it. */
function tell(lines: readonly string[]): void {
  told = [...new Set(lines)];
  const key = KEY + (signedIn.get().account ?? '');
  void texts.write(key, told.length > 0 ? JSON.stringify(told) : null);
  if (told.length === 0) return;
  const message = told.join('\n\n');
  const copy = async () => tell((await copyText(message)) ? [] : told);
  question = {
    title: 'Не сохранено',
    message,
    stays: true,
    buttons: [
      { text: 'Скопировать', onPress: () => void copy() },
      { text: 'Понятно', style: 'cancel', onPress: () => tell([]) },
    ],
  };
  showDialog(question);
}

/** Shows every account, as soon as it uses the phone, its own messages that nobody has dismissed yet. */
export function tellUnreadRefusals(): void {
  signedIn.subscribe(async ({ account }) => {
    told = [];
    if (question) dialogQueue.answer(question);
    if (account === null) return;
    const unread = parseStored(await texts.read(KEY + account));
    if (!Array.isArray(unread) || signedIn.get().account !== account) return;
    tell([...unread.filter(line => typeof line === 'string'), ...told]);
  });
}
