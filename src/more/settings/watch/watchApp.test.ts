import type { WearConnection, WearAppTransfer } from '@/engine/watch/wearStore';
import {
  describeTransfer,
  laterTransfer,
  type WatchApp,
  watchAppView,
} from '@/more/settings/watch/watchApp';

const NOW = 2_000_000;
const transfer: WearAppTransfer = { version: '0.2.0', time: NOW, phase: 'queued' };
const loading = (size?: number, received?: number): WearAppTransfer => ({
  ...transfer,
  phase: 'download',
  size,
  received,
});

test.each<[WearAppTransfer, string, (string | number | boolean | undefined)[]]>([
  [{ ...transfer, phase: 'failed' }, '0.10.0', ['Обновление установлено', 100, undefined]],
  [{ ...transfer, phase: 'failed' }, '0.1.9', ['Передача прервана', undefined, true]],
  [{ ...transfer, phase: 'ready' }, '', ['Готово к установке', 100, undefined]],
  [loading(10_000_000, 3_500_000), '', ['Скачиваем на телефон', 35, undefined]],
  [loading(10_000_000, 99_000_000), '', ['Проверяем файл', 100, undefined]],
  [loading(), '', ['Скачиваем на телефон', undefined, undefined]],
  [{ ...transfer, time: NOW - 900_000 }, '', ['Передаём на часы', undefined, false]],
  [{ ...transfer, time: NOW - 900_001 }, '', ['Ждём подтверждения', undefined, true]],
])('transfer %j to a watch with %p', (state, watchVersion, shown) => {
  const { title, percent, retry } = describeTransfer(state, watchVersion, NOW);
  expect([title, percent, retry]).toEqual(shown);
});

test('a download tells its size, a transfer what to do on an old watch', () => {
  expect(describeTransfer(loading(10_000_000, 3_500_000), '', NOW).hint).toBe(
    '3,5 из 10,0 МБ. Затем отправим файл на часы.',
  );
  expect(describeTransfer(transfer, '0.1.4', NOW).hint).toContain('«Версия» → «Проверить»');
  expect(describeTransfer(transfer, '0.1.5', NOW).hint).toContain('Можно свернуть приложение.');
});

const app: WatchApp = {
  offered: '0.2.0',
  checkFailed: false,
  sending: false,
  transfer: null,
  statusKnown: true,
};
const watch: WearConnection = {
  seen: NOW - 14_999,
  version: '0.1.5',
  compatible: true,
  health: '',
};

test.each<[string, Partial<WatchApp>, Partial<WearConnection>, boolean, [string, boolean] | null]>([
  ['all is well', {}, {}, false, ['Подтвердите установку на часах', true]],
  ['out of touch', {}, { seen: NOW - 15_000 }, false, ['Откройте Vandelorix на часах', false]],
  ['up to date', {}, { version: '0.2' }, false, ['Обновление не требуется', false]],
  ['training', {}, {}, true, ['Доступно после тренировки', false]],
  [
    'no version',
    { offered: '', checkFailed: true },
    {},
    false,
    ['Не удалось проверить версию', false],
  ],
  [
    'another may be under way',
    { statusKnown: false },
    {},
    false,
    ['Подтвердите установку на часах', false],
  ],
  ['under way', { transfer }, {}, false, null],
  [
    'another version was sent',
    { transfer: { ...transfer, version: '0.1.9' } },
    {},
    false,
    ['Подтвердите установку на часах', true],
  ],
  ['being sent', { transfer, sending: true, offered: '0.3' }, {}, false, null],
])('sending the watch app: %s', (_, change, told, workoutActive, row) => {
  const { sendRow } = watchAppView(
    { ...app, ...change },
    { ...watch, ...told },
    { now: NOW, workoutActive },
  );
  expect(sendRow && [sendRow.hint, sendRow.canSend]).toEqual(row);
});

test('an old status does not replace a newer transfer', () => {
  const older = { ...transfer, time: NOW - 1 };
  const same: WearAppTransfer = { ...transfer, phase: 'ready' };
  expect(laterTransfer(transfer, older)).toBe(transfer);
  expect(laterTransfer(transfer, same)).toBe(same);
  expect(laterTransfer(transfer, null)).toBe(transfer);
});
