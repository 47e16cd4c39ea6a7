import { retryUntilDone } from '@/foundation/retryUntilDoneService';
import { createStore, type Store } from '@/foundation/store/store';
import { flushDraft } from '@/onboarding/flushDraftService';
import { isEmptyDraft, loadDraft } from '@/onboarding/onboardingDraftStore';
import type { SessionContext } from '@/session/sessionTypes';

/** While it is open it sends its answers itself: older ones sent from here could overwrite a correction. */
export const questionnaireOpenStore = createStore({ isOpen: false });

/**
 * Answers that could not be sent go out as soon as that works, whatever page is open; until then they are
 * shown to whoever has given them.
 */
export function startSendingAnswers(
  session: Pick<Store<SessionContext>, 'get' | 'subscribe'>,
): void {
  let stop = () => {};

  function begin() {
    stop();
    const { token, session: account, refresh } = session.get();
    if (!token || !account || questionnaireOpenStore.get().isOpen) return;
    stop = retryUntilDone(async () => {
      const draft = await loadDraft();
      if (!draft || isEmptyDraft(draft)) return true;
      if (!(await flushDraft(token))) return false;
      // An invitation brings a diary.
      await refresh();
      return true;
    });
  }

  questionnaireOpenStore.subscribe(begin);
  session.subscribe((now, before) => {
    const isSame = now.session?.user.id === before.session?.user.id && now.token === before.token;
    if (!isSame || now.offline !== before.offline) begin();
  });
}
