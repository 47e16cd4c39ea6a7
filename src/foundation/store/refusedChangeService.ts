import type { ApiError } from '@/api/errors';
import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { copyText } from '@/platform/clipboard';
import { showDialog } from '@/platform/dialog';

/** What the open question tells of. */
let told: readonly string[] = [];

/**
 * The user learns that a change was refused for good, whichever screen is open by then. `what` names it
 * with the typed values: they stand nowhere else any more, so they can be copied.
 */
export function tellRefused(what: string, refusal: ApiError): void {
  const line = `${what}\n${typo(messageOf(refusal))}`;
  told = [...told.filter(other => other !== line), line];
  const message = told.join('\n\n');
  const close = () => void (told = []);
  showDialog({
    title: 'Не сохранено',
    message,
    stays: true,
    buttons: [
      {
        text: 'Скопировать',
        onPress: () => {
          close();
          void copyText(message);
        },
      },
      { text: 'Понятно', style: 'cancel', onPress: close },
    ],
  });
}
