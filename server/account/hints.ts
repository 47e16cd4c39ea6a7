import { type Body, isEmpty } from '../base/checks';
import type { Database } from '../base/database';
import type { Operation } from '../base/operation';

const KEY = /^[a-z0-9][a-z0-9_.-]{0,63}$/;
/** Far more than the app will ever have. */
const MOST_KEYS = 2_000;

function hintsOf(db: Database, userId: string): { disabled: boolean; shown: string[] } {
  const kept = db.one<{ disabled: number; shown: string }>(
    'SELECT disabled, shown FROM hints WHERE user_id = ?',
    userId,
  );
  return kept
    ? { disabled: Boolean(kept.disabled), shown: JSON.parse(kept.shown) as string[] }
    : { disabled: false, shown: [] };
}

const answer = (hints: { disabled: boolean; shown: string[] }) => ({
  disabled: hints.disabled,
  shown: hints.shown.map(key => ({ key })),
});

function keep(db: Database, userId: string, hints: { disabled: boolean; shown: string[] }) {
  db.run(
    'INSERT OR REPLACE INTO hints VALUES (?, ?, ?)',
    userId,
    hints.disabled,
    JSON.stringify(hints.shown),
  );
  return answer(hints);
}

/** Keys of later versions of the app are kept too; anything that is no key is skipped. */
const keysIn = (value: unknown): string[] =>
  Array.isArray(value)
    ? value.slice(0, MOST_KEYS).filter(key => typeof key === 'string' && KEY.test(key))
    : [];

function changed(hints: { disabled: boolean; shown: string[] }, body: Body) {
  const forget = new Set(keysIn(body.forget));
  const left = hints.shown.filter(key => !forget.has(key));
  return {
    disabled: isEmpty(body.disabled) ? hints.disabled : body.disabled === true,
    shown: [...new Set([...left, ...keysIn(body.shown)])].slice(0, MOST_KEYS),
  };
}

export const hintOperations: Operation[] = [
  {
    method: 'GET',
    path: '/me/hints',
    who: 'account',
    run: ({ db, user }) => answer(hintsOf(db, user.id)),
  },
  {
    method: 'POST',
    path: '/me/hints',
    who: 'account',
    takes: 'json',
    run: ({ db, user, body }) => keep(db, user.id, changed(hintsOf(db, user.id), body)),
  },
  {
    method: 'POST',
    path: '/me/hints/reset',
    who: 'account',
    run: ({ db, user }) => keep(db, user.id, { disabled: false, shown: [] }),
  },
];
