import {
  getHintsMeHintsGet,
  resetHintsMeHintsResetPost,
  updateHintsMeHintsPost,
} from '@/api/operations';
import type { RequestOptions } from '@/api/transport';
import { createDiaryStore } from '@/foundation/store/diaryStore';
import { isDeepEqual } from '@/foundation/store/isDeepEqual';
import {
  EMPTY_HINTS,
  hasPending,
  hasPendingChanges,
  HINT_KEY,
  mergeHints,
  NO_PENDING,
  pendDisabled,
  pendForget,
  pendReset,
  pendShown,
  hintsFromStored,
} from '@/hints/hintState';
import type { HintPending, HintState } from '@/hints/hintState';
import type { Disk } from '@/platform/disk';
import type { HintsAnswer, HintsResetPayload, HintsUpdate } from '@/records/operationTypes';
import { session } from '@/session/sessionService';

interface HintServer {
  get: () => Promise<HintsAnswer>;
  update: (update: HintsUpdate, options?: RequestOptions) => Promise<HintsAnswer>;
  reset: (reset: HintsResetPayload, options?: RequestOptions) => Promise<HintsAnswer>;
}

const appServer: HintServer = {
  get: getHintsMeHintsGet,
  update: updateHintsMeHintsPost,
  reset: (reset, options) => resetHintsMeHintsResetPost({ ...options, json: reset }),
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
      keep: (fetched, known) => (isDeepEqual(fetched, known) ? known : fetched),
      async send(userId, pending, _slot, _seen, options) {
        const { shown, forget, disabled, switches } = pending;
        check(userId);
        let answer = pending.reset && (await server.reset({ seen: pending.seen }, options));
        if (hasPendingChanges(pending) || !answer) {
          check(userId);
          const update = {
            shown: [...shown],
            ...(forget?.length && { forget: [...forget] }),
            ...(disabled !== undefined && { disabled }),
            ...(switches && { switches: [...switches] }),
          };
          answer = await server.update(update, options);
        }
        const known = stateOf(answer);
        return () => known;
      },
      answersAll: true,
      // The switch goes back by itself then.
      told: ({ disabled }) =>
        disabled === undefined
          ? null
          : `Подсказки на экранах: ${disabled ? 'выключить' : 'включить'}`,
      read(stored) {
        const record = hintsFromStored(stored);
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
  const change = (
    userId: string,
    operation: (unsent: HintPending, found: HintState) => HintPending,
  ) => hints.change(userId, ALL, (unsent = NO_PENDING, found) => operation(unsent, found));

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
      change(userId, (unsent, { switched }) => pendDisabled(unsent, disabled, switched));
    },
    reset: (userId: string) => {
      const isKnown = Boolean(hints.store.get()[userId]?.known);
      change(userId, (_, { disabled, shown: all }) =>
        pendReset(isKnown ? { disabled, shown: all } : undefined),
      );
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
