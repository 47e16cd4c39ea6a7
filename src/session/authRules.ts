import { MAX_LENGTH } from '@/foundation/language/maxLength';

export const PASSWORD_HINT = 'Не короче 8 символов, буквы и цифры, без пробелов по краям.';

export function cleanName(text: string): string {
  return text.trim().replace(/\s+/g, ' ');
}

export function cleanEmail(text: string): string {
  return text.trim().toLowerCase();
}

/** This rule and the next ones give the text of the first fault, or an empty one. */
export function validateName(text: string): string {
  const name = cleanName(text);
  if (!name) return 'Введите имя';
  return name.length > MAX_LENGTH.person
    ? `Имя должно быть не длиннее ${MAX_LENGTH.person} символов`
    : '';
}

export function validateEmail(text: string): string {
  const email = cleanEmail(text);
  if (!email) return 'Введите почту';
  const fits = email.length <= 254 && /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(email);
  return fits ? '' : 'Проверьте адрес почты';
}

export function validatePassword(text?: string): string {
  const password = text ?? '';
  if (!password) return 'Введите пароль';
  if (password !== password.trim()) return 'Пароль не должен начинаться или заканчиваться пробелом';
  if (password.length < 8) return 'Пароль должен быть не короче 8 символов';
  if (password.length > 128) return 'Пароль должен быть не длиннее 128 символов';
  const mixed = /[A-Za-zА-Яа-яЁё]/.test(password) && /[0-9]/.test(password);
  return mixed ? '' : 'Пароль должен содержать буквы и цифры';
}

/** Keeps an invitation on the way from one sign-in screen to the next. */
export function withInvite<P extends string>(pathname: P, invite: string) {
  return invite ? { pathname, params: { invite } } : pathname;
}

/** Where somebody is led whose session has ended without his doing. */
export const SIGN_IN_AGAIN_HREF = { pathname: '/login', params: { ended: '1' } } as const;
