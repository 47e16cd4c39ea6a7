/*
 * Pins down the texts and rules of the account forms: names, the label for the last password
 * change, the checks before a password is sent, and the place where a server's refusal appears.
 * The functions are called directly with plain values, with no screen and no network. An empty
 * string stands for "no fault" throughout.
 */
import { ApiError } from '@/api/errors';
import { NBSP } from '@/foundation/language/russian';
import { changedLabel, validateAccountName } from '@/more/account/accountTexts';
import {
  EMPTY_PASSWORDS,
  passwordErrors,
  refusedPasswordErrors,
} from '@/more/account/passwordRules';

// The last name has 89 characters as typed, but its ten inner spaces shrink to one, which makes
// exactly 80 and passes.
test.each([
  ['Анна\nПетрова', 'Имя должно быть в одну строку, без служебных символов'],
  ['  Анна   Петрова\n', ''],
  [' \u00A0 ', 'Введите имя'],
  ['я'.repeat(81), 'Не длиннее 80 символов'],
  [`${'я'.repeat(40)}          ${'я'.repeat(39)}`, ''],
])('the name %j', (name, fault) => {
  expect(validateAccountName(name)).toBe(fault);
});

test('the day of the last password change', () => {
  // Months count from zero, so this is half past midnight on 1 March.
  const now = new Date(2026, 2, 1, 0, 30);
  const label = (...at: [number, number, number, number]) =>
    changedLabel(new Date(...at).toISOString(), now);
  expect(label(2026, 2, 1, 0)).toBe('Изменён сегодня');
  // Only 90 minutes earlier, yet "yesterday": calendar days are counted, not spans of 24 hours.
  expect(label(2026, 1, 28, 23)).toBe('Изменён вчера');
  expect(label(2019, 4, 9, 12)).toBe(`Изменён 9${NBSP}мая${NBSP}2019`);
  expect([changedLabel(null), changedLabel('once')]).toEqual([undefined, undefined]);
});

test('all faults of a new password show at once, the repeat only when the password itself is right', () => {
  expect(passwordErrors(EMPTY_PASSWORDS)).toEqual({
    current: 'Введите текущий пароль',
    next: 'Введите новый пароль',
    repeat: '',
  });
  const faults = (next: string, repeat: string) => passwordErrors({ current: 'x', next, repeat });
  expect(faults('abcdefgh', 'other')).toMatchObject({
    next: 'Пароль должен содержать буквы и цифры',
    repeat: '',
  });
  // A trailing space is a mismatch, as the repeat is compared untrimmed.
  expect(faults('abcdefg1', 'abcdefg1 ')).toEqual({
    ...EMPTY_PASSWORDS,
    repeat: 'Пароли не совпадают',
  });
  expect(faults('abcdefg1', 'abcdefg1')).toEqual(EMPTY_PASSWORDS);
});

test('a refused password change is told where it belongs', () => {
  const told = (status: number, detail: string) =>
    refusedPasswordErrors(new ApiError(status, detail));
  const wrong = { errors: { ...EMPTY_PASSWORDS, current: 'Неверный пароль' }, message: '' };
  expect(told(400, 'Current password is incorrect')).toEqual(wrong);
  // The wording decides before the status does, so 403 gives the same result as 400.
  expect(told(403, 'Current password is incorrect')).toEqual(wrong);
  expect(told(400, 'Слишком простой').errors.next).toBe('Слишком простой');
  expect(told(500, '').message).toBe('Не удалось сменить пароль. Попробуйте ещё раз.');
  expect(refusedPasswordErrors(new TypeError('offline')).message).toMatch(/^Нет связи/);
});
