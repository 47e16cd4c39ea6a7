import { ApiError, NetworkError } from '@/api/errors';
import {
  inviteLink,
  inviteNote,
  inviteShareMessage,
  redeemErrorMessage,
  webOrigin,
} from '@/coach/invites/invites';

const plain = (text: string) => text.replaceAll('\u00A0', ' ');

test.each([
  ['HTTPS://diary.example/api/v1?x=1#y', 'HTTPS://diary.example'],
  [' http://192.168.0.5:8080/api ', 'http://192.168.0.5:8080'],
  ['diary.example//', 'diary.example'],
])('%s is reached at %s', (address, origin) => expect(webOrigin(address)).toBe(origin));

test('a code travels whole', () => {
  expect(inviteLink(' A B&C ')).toMatch(/\/join\?code=A%20B%26C$/);
  expect(inviteShareMessage('coach', 'AB')).toBe(
    `Подключитесь к моему дневнику в Vandelorix: ${inviteLink('AB')}\nКод: AB`,
  );
  expect(plain(inviteNote('2026-07-03T12:00:00'))).toContain('до 3 июля и');
  expect(plain(inviteNote('soon'))).toBe('Ссылка и код срабатывают один раз.');
});

test.each([
  [new Error('Invite code not found or expired'), 'Код не найден или истёк'],
  [new ApiError(409, 'You already have access to this profile'), 'У вас уже есть доступ'],
  [new ApiError(400, 'x'), 'Не удалось подключиться. Проверьте код.'],
  [new ApiError(500, 'x'), 'Не удалось подключиться. Попробуйте ещё раз.'],
  [new NetworkError(), 'Нет связи с сервером'],
])('%s is explained', (failure, text) =>
  expect(plain(redeemErrorMessage(failure))).toContain(text),
);
