import { MAX_LENGTH } from '@/foundation/language/maxLength';

import { refuse } from '../base/refusal';

const ADDRESS = /^[^\s@]+@[^\s@.][^\s@]*\.[^\s@]+$/;

export function nameFrom(value: unknown): string {
  const name = typeof value === 'string' ? value.trim() : '';
  if (!name) refuse(400, 'Введите имя');
  if (/[\p{Cc}\u2028\u2029]/u.test(name)) {
    refuse(400, 'Имя должно быть в одну строку, без служебных символов');
  }
  const clean = name.replace(/\s+/g, ' ');
  return clean.length > MAX_LENGTH.person
    ? refuse(400, `Не длиннее ${MAX_LENGTH.person} символов`)
    : clean;
}

export function emailFrom(value: unknown): string {
  const email = typeof value === 'string' ? value.trim().toLowerCase() : '';
  return email.length <= 254 && ADDRESS.test(email) ? email : refuse(400, 'Проверьте адрес почты');
}

export function passwordFrom(value: unknown): string {
  const password = typeof value === 'string' ? value : '';
  if (password !== password.trim()) {
    refuse(400, 'Пароль не должен начинаться или заканчиваться пробелом');
  }
  if (password.length < 8) refuse(400, 'Пароль должен быть не короче 8 символов');
  if (password.length > 128) refuse(400, 'Пароль должен быть не длиннее 128 символов');
  if (!/[A-Za-zА-Яа-яЁё]/.test(password) || !/[0-9]/.test(password)) {
    refuse(400, 'Пароль должен содержать буквы и цифры');
  }
  return password;
}
