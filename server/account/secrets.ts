import { createHash, randomBytes, randomInt, scrypt, timingSafeEqual } from 'node:crypto';

import { CODE_LETTERS } from '@/session/inviteCode';

const COST = { N: 16_384, r: 8, p: 1 };

function stretch(password: string, salt: Buffer): Promise<Buffer> {
  return new Promise((resolve, reject) => {
    scrypt(password, salt, 32, COST, (error, key) => (error ? reject(error) : resolve(key)));
  });
}

/** Salt and key as one text. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await stretch(password, salt)).toString('hex')}`;
}

/**
 * Without an account, `kept` is undefined: the comparison takes as long, so the answer's time doesn't
 * tell whether the account exists.
 */
export async function isPasswordCorrect(
  typed: unknown,
  kept: string | undefined,
): Promise<boolean> {
  const [salt = '', key = ''] = (kept ?? `${'0'.repeat(32)}:${'0'.repeat(64)}`).split(':');
  const given = await stretch(typeof typed === 'string' ? typed : '', Buffer.from(salt, 'hex'));
  return timingSafeEqual(given, Buffer.from(key, 'hex')) && kept !== undefined;
}

/** 43 characters of URL-safe Base64. */
export const newToken = () => randomBytes(32).toString('base64url');

export const hashOf = (bytes: string | Uint8Array) =>
  createHash('sha256').update(bytes).digest('hex');

/** Short enough to be typed, and too long to be found by guessing: wrong ones need no pause. */
export const newCode = () =>
  Array.from({ length: 10 }, () => CODE_LETTERS[randomInt(CODE_LETTERS.length)]).join('');
