import { ApiError, NetworkError } from '@/api/errors';
import { NO_SIGNAL } from '@/foundation/store/failures';
import type { Profile } from '@/records/accountRecords';
import { accessErrorMessage, measurementErrorMessage } from '@/session/accessErrors';
import { authErrorMessage } from '@/session/authErrors';
import { validateEmail, validateName, validatePassword, withInvite } from '@/session/authRules';
import { canLeave } from '@/session/diaries';
import { noDiaryText } from '@/session/noDiaryText';
import type { SessionState } from '@/session/sessionTypes';

const plain = (text: string) => text.replaceAll('\u00A0', ' ');

test('what a failure is called in front of the user', () => {
  const own = new ApiError(500, 'Cannot remove your own access');
  const forbidden = new ApiError(403, 'Нет права менять этот дневник');
  const cases: [string, string][] = [
    [accessErrorMessage(own, 'Не вышло.'), 'Свой доступ убрать нельзя.'],
    [accessErrorMessage(forbidden, 'Не вышло.', 'Только тренер.'), 'Только тренер.'],
    [accessErrorMessage(new ApiError(500, ''), 'Не вышло.'), 'Не вышло.'],
    [
      accessErrorMessage(new NetworkError(), 'Не вышло.'),
      'Нет связи с сервером. Проверьте интернет и попробуйте ещё раз.',
    ],
    [
      measurementErrorMessage(forbidden, ''),
      'Удалять и возвращать замеры может только владелец или редактор дневника.',
    ],
    [
      authErrorMessage(new ApiError(400, 'Invalid email or password'), ''),
      'Неверная почта или пароль.',
    ],
    [authErrorMessage(new ApiError(400, 'Введите имя'), 'Не вышло.'), 'Введите имя'],
    ...[new TypeError('Failed to fetch'), new Error('fetch failed: timeout')].map(
      (failure): [string, string] => [
        authErrorMessage(failure, 'Не вышло.'),
        'Нет связи с сервером. Проверьте интернет и попробуйте ещё раз.',
      ],
    ),
  ];
  for (const [text, expected] of cases) expect(plain(text)).toBe(expected);
});

test.each([
  [validateName, ' \u00A0 ', 'Введите имя'],
  [validateName, `${'a'.repeat(40)}${' '.repeat(12)}${'b'.repeat(39)}`, ''],
  [validateName, 'a'.repeat(81), 'Имя должно быть не длиннее 80 символов'],
  [validateEmail, ' ANNA@Mail.RU ', ''],
  [validateEmail, 'a@mail.ru.x', ''],
  [validateEmail, 'a@mail.x', 'Проверьте адрес почты'],
  [validateEmail, 'a@.ru', 'Проверьте адрес почты'],
  [validateEmail, 'a@b@mail.ru', 'Проверьте адрес почты'],
  [validateEmail, `${'a'.repeat(247)}@mail.ru`, 'Проверьте адрес почты'],
  [validatePassword, 'пароль78', ''],
  [validatePassword, '12345678', 'Пароль должен содержать буквы и цифры'],
  [validatePassword, 'іііііі78', 'Пароль должен содержать буквы и цифры'],
  [validatePassword, 'parol7 ', 'Пароль не должен начинаться или заканчиваться пробелом'],
  [validatePassword, 'parol7', 'Пароль должен быть не короче 8 символов'],
  [validatePassword, `a1${'x'.repeat(127)}`, 'Пароль должен быть не длиннее 128 символов'],
])('%p of "%s" says "%s"', (validate, text, expected) => {
  expect(validate(text)).toBe(expected);
});

test('an invitation travels only when there is one', () => {
  expect([withInvite('/login', ''), withInvite('/login', 'K7')]).toEqual([
    '/login',
    { pathname: '/login', params: { invite: 'K7' } },
  ]);
});

test('who may leave a diary', () => {
  const leaves = (diary: object) =>
    canLeave({ relationship: 'coach', subject_user_id: 'athlete', ...diary } as Profile, 'me');
  expect([
    leaves({ role: 'viewer', subject_user_id: null }),
    leaves({ role: 'owner' }),
    leaves({ role: 'owner', subject_user_id: null }),
    leaves({ role: 'editor', subject_user_id: 'me' }),
    leaves({ role: 'editor', relationship: 'self' }),
  ]).toEqual([true, true, false, false, false]);
});

test('a diary that can’t be opened is called a lost signal only without an answer', () => {
  const told = (error: string) =>
    noDiaryText({ loading: false, token: 't', session: null, error } as SessionState);
  expect(told(NO_SIGNAL)).toMatch(/^Нет связи с.сервером\. Дневник откроется/);
  expect(told('Не удалось загрузить данные.')).toBe('Не удалось загрузить данные.');
});
