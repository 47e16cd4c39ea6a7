import type { ApiError } from '@/api/errors';
import { typo } from '@/foundation/language/russian';
import { signedIn } from '@/foundation/store/currentAccountStore';
import { messageOf } from '@/foundation/store/failures';
import { isDeepEqual } from '@/foundation/store/isDeepEqual';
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

async function unreadOf(account: string | null): Promise<string[]> {
  const unread = account === null ? null : parseStored(await texts.read(KEY + account));
  return Array.isArray(unread) ? unread.filter(line => typeof line === 'string') : [];
}

function close() {
  told = [];
  if (question) dialogQueue.answer(question);
}

/** Shows every account, as soon as it uses the phone, its own messages that nobody has dismissed yet. */
export function tellUnreadRefusals(): void {
  signedIn.subscribe(async ({ account }) => {
    close();
    const unread = await unreadOf(account);
    if (unread.length > 0 && signedIn.get().account === account) tell([...unread, ...told]);
  });
  // They may have been dismissed in another browser tab.
  disk.onChangedElsewhere(async () => {
    const unread = await unreadOf(signedIn.get().account);
    if (isDeepEqual(unread, told)) return;
    close();
    tell(unread);
  });
}
