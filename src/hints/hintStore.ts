import {
  getHintsMeHintsGet,
  resetHintsMeHintsResetPost,
  updateHintsMeHintsPost,
} from '@/api/operations';
import { createDiaryStore } from '@/foundation/store/diaryStore';
import { refusedUnlessSignedOut } from '@/foundation/store/failures';
import { sameContent } from '@/foundation/store/sameContent';
import {
  afterSent,
  EMPTY_HINTS,
  hasPending,
  hasUpdate,
  HINT_KEY,
  mergeHints,
  NO_PENDING,
  pendDisabled,
  pendForget,
  pendReset,
  pendShown,
  readStoredHints,
} from '@/hints/hintState';
import type { HintPending, HintState } from '@/hints/hintState';
import type { Disk } from '@/platform/disk';
import type { HintsAnswer, HintsReset, HintsUpdate } from '@/records/operationTypes';
import { session } from '@/session/sessionService';

interface HintServer {
  get: () => Promise<HintsAnswer>;
  update: (update: HintsUpdate) => Promise<HintsAnswer>;
  reset: (reset: HintsReset) => Promise<HintsAnswer>;
}

const appServer: HintServer = {
  get: getHintsMeHintsGet,
  update: updateHintsMeHintsPost,
  reset: resetHintsMeHintsResetPost,
};

/** All changes of an account wait as one, so that a reset never lands between the parts of another change. */
const ALL = '';

/** The server takes the hints of whoever is signed in, and that may be somebody else by now. */
function isStillSignedIn(userId: string): boolean {
  const { token, session: known } = session.store.get();
  return token === null || known?.user.id === userId;
}

/** Which hints an account has answered, by user id. */
export function createHintStore(
  server = appServer,
  phone: { disk?: Disk; now?: () => number } = {},
  mayAsk: (userId: string) => boolean = isStillSignedIn,
) {
  function check(userId: string) {
    if (!mayAsk(userId)) throw new Error('Somebody else is signed in');
  }

  const hints = createDiaryStore<HintState, HintPending>(
    {
      key: 'vandelorix.hints.v1.',
      empty: EMPTY_HINTS,
      apply: mergeHints,
      async fetch(userId) {
        check(userId);
        return stateOf(await server.get());
      },
      // The same answer again draws no screen anew.
      keep: (fetched, known) => (sameContent(fetched, known) ? known : fetched),
      async send(userId, pending) {
        const { shown, forget, disabled, switches } = pending;
        check(userId);
        let answer = pending.reset && (await server.reset({ seen: pending.seen }));
        if (hasUpdate(pending) || !answer) {
          check(userId);
          answer = await server.update({
            shown: [...shown],
            ...(forget?.length && { forget: [...forget] }),
            ...(disabled !== undefined && { disabled }),
            ...(switches && { switches: [...switches] }),
          });
        }
        const known = stateOf(answer);
        return () => known;
      },
      answersAll: true,
      // An expired sign-in refuses nothing: the changes go out with the next one.
      refused: refusedUnlessSignedOut,
      // The switch goes back by itself then.
      told: ({ disabled }) =>
        disabled === undefined
          ? null
          : `Подсказки на экранах: ${disabled ? 'выключить' : 'включить'}`,
      left(current, sent) {
        const rest = afterSent(current, sent);
        return hasPending(rest) ? rest : undefined;
      },
      read(stored) {
        const record = readStoredHints(stored);
        if (!record) return null;
        const pending: Record<string, HintPending> = {};
        if (hasPending(record.pending)) pending[ALL] = record.pending;
        return { known: record.state, pending };
      },
      write: ({ known, pending }) => ({
        state: known ?? EMPTY_HINTS,
        pending: pending[ALL] ?? NO_PENDING,
      }),
    },
    phone,
  );
  const shown = (userId: string) => hints.store.get()[userId]?.shown.shown ?? [];
  const change = (userId: string, operation: (pending: HintPending) => HintPending) =>
    hints.change(userId, ALL, pending => operation(pending ?? NO_PENDING));

  return {
    store: hints.store,
    load: hints.load,
    sendWaiting: hints.sendWaiting,
    markShown: (userId: string, key: string) => {
      if (!HINT_KEY.test(key) || shown(userId).includes(key)) return;
      change(userId, pending => pendShown(pending, key));
    },
    forget: (userId: string, key: string) => {
      if (shown(userId).includes(key)) change(userId, pending => pendForget(pending, key));
    },
    setDisabled: (userId: string, disabled: boolean) => {
      const { known } = hints.store.get()[userId] ?? {};
      change(userId, pending => pendDisabled(pending, disabled, known?.switched));
    },
    reset: (userId: string) => {
      const { known = null, shown = EMPTY_HINTS } = hints.store.get()[userId] ?? {};
      // The server has still to hear of what waits, or has heard of it without an answer.
      const seen = known && {
        disabled: known.disabled || shown.disabled,
        shown: [...new Set([...known.shown, ...shown.shown])],
      };
      hints.change(userId, ALL, pendReset(seen ?? undefined));
    },
  };
}

function stateOf(answer: HintsAnswer): HintState {
  const { disabled, switched } = answer;
  return {
    disabled: Boolean(disabled),
    shown: (answer.shown ?? []).map(({ key }) => key),
    ...(switched && { switched }),
  };
}

export const hintStore = createHintStore();

/** For services: marks a hint of the signed-in account. */
export function markHintShown(key: string): void {
  const userId = session.store.get().session?.user.id;
  if (userId) hintStore.markShown(userId, key);
}
