import { dateLong, daysBetween } from '@/foundation/language/days';
import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { cleanName } from '@/session/authRules';

/** The text of the first fault, or an empty one. */
export function validateAccountName(text: string): string {
  if (/\p{Cc}/u.test(text.trim())) return 'Имя должно быть в одну строку, без служебных символов';
  const name = cleanName(text);
  if (!name) return 'Введите имя';
  return name.length > MAX_LENGTH.person ? `Не длиннее ${MAX_LENGTH.person} символов` : '';
}

/** When the password was changed; nothing when nobody knows. */
export function changedLabel(
  time: string | null | undefined,
  now: Date = new Date(),
): string | undefined {
  const date = new Date(time || Number.NaN);
  if (Number.isNaN(date.getTime())) return undefined;
  const days = daysBetween(date, now);
  if (days <= 0) return 'Изменён сегодня';
  return days === 1 ? 'Изменён вчера' : `Изменён ${dateLong(date)}`;
}
