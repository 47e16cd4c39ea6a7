import { asApiError, messageOf } from '@/foundation/store/failures';
import { validatePassword } from '@/session/authRules';

export interface PasswordTexts {
  current: string;
  next: string;
  repeat: string;
}

export const EMPTY_PASSWORDS: PasswordTexts = { current: '', next: '', repeat: '' };

/** What is wrong with each field; the repeat counts once the new password itself is right. */
export function passwordErrors({ current, next, repeat }: PasswordTexts): PasswordTexts {
  const nextError = next ? validatePassword(next) : 'Введите новый пароль';
  return {
    current: current ? '' : 'Введите текущий пароль',
    next: nextError,
    repeat: nextError || repeat === next ? '' : 'Пароли не совпадают',
  };
}

/** Where the server's refusal belongs: to a field, or to the whole form. */
export function refusedPasswordErrors(failure: unknown): {
  errors: PasswordTexts;
  message: string;
} {
  const refusal = asApiError(failure);
  if (refusal?.message === 'Current password is incorrect') {
    return { errors: { ...EMPTY_PASSWORDS, current: 'Неверный пароль' }, message: '' };
  }
  if (refusal?.status === 400) {
    return { errors: { ...EMPTY_PASSWORDS, next: refusal.message }, message: '' };
  }
  const message = messageOf(failure, 'Не удалось сменить пароль. Попробуйте ещё раз.');
  return { errors: EMPTY_PASSWORDS, message };
}
