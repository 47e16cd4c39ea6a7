import { asApiError, messageOf } from '@/foundation/store/failures';

const WRONG_CREDENTIALS = 'Invalid email or password';
const EMAIL_TAKEN = 'Email is already registered';
const DEAD_INVITE = 'Приглашение устарело или уже использовано';

/** Texts for the user by the server's message, which must match exactly. */
const KNOWN = new Map(
  Object.entries({
    [WRONG_CREDENTIALS]: 'Неверная почта или пароль.',
    [EMAIL_TAKEN]: 'Эта почта уже зарегистрирована. Войдите в аккаунт.',
    'Setup token not found or expired':
      'Ссылка уже использована или её срок вышел. Попросите новую у того, кто её прислал.',
    'Ссылка настройки пароля некорректна':
      'Ссылка открылась не целиком. Откройте её из сообщения ещё раз или попросите новую.',
    'Регистрация по приглашению':
      'Регистрация пока по приглашению. Попросите ссылку у того, кто вас пригласил.',
    [DEAD_INVITE]:
      'Приглашение устарело или уже использовано. Попросите новую ссылку у того, кто вас пригласил.',
  }),
);

export function isWrongCredentials(failure: unknown): boolean {
  return asApiError(failure)?.message === WRONG_CREDENTIALS;
}

export function isEmailTaken(failure: unknown): boolean {
  return asApiError(failure)?.message === EMAIL_TAKEN;
}

export function isDeadInvite(failure: unknown): boolean {
  return asApiError(failure)?.message === DEAD_INVITE;
}

export function authErrorMessage(failure: unknown, fallback: string): string {
  if (!(failure instanceof Error)) return fallback;
  const known = KNOWN.get(failure.message);
  if (known) return known;
  const refusal = asApiError(failure);
  const reason = refusal && refusal.status < 500 && refusal.message;
  return reason || messageOf(failure, fallback);
}
