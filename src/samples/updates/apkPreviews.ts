import type { ApkInfo } from '@/more/updates/apk/apkInfo';
import type { ApkUpdateError, ApkUpdateState } from '@/more/updates/apk/apkUpdate';
import type { SampleApkUpdate } from '@/more/updates/apk/apkUpdateStore';

type Preview = readonly [label: string, preview: SampleApkUpdate];

/** Every state of a package update, as if it had come about by itself. `origin` is the server's. */
export function apkPreviews(origin: string): Preview[] {
  const info: ApkInfo = {
    version: '0.7.0',
    versionCode: 25,
    runtimeVersion: '2',
    size: 45_000_000,
    sha256: '0'.repeat(64),
    url: `${origin}/download/Vandelorix.apk?v=25`,
    notes: '### Новое\n- Новая версия приложения ставится из самого приложения',
  };
  const available: ApkUpdateState = { kind: 'available', info };
  const installer = (label: string, state: ApkUpdateState): Preview => [
    label,
    { state, mode: 'install' },
  ];
  const failed = (
    label: string,
    error: ApkUpdateError,
    step: 'download' | 'install',
    received = 0,
  ) => installer(label, { kind: 'error', info, error, step, received });

  return [
    installer('Нужна новая версия', available),
    installer('Скачивается 40 %', {
      kind: 'downloading',
      info,
      received: 18_000_000,
      total: info.size,
    }),
    installer('Скачано', { kind: 'ready', info }),
    installer('Разрешение на установку', { kind: 'permission', info }),
    failed('Ошибка: нет связи', 'network', 'download', 18_000_000),
    failed('Ошибка: место', 'storage', 'download'),
    failed('Ошибка: файл', 'checksum', 'download'),
    failed('Установка отменена', 'install-cancelled', 'install'),
    failed('Не разрешили', 'permission-denied', 'install'),
    failed('Android не принял', 'install-failed', 'install'),
    installer('Устанавливается', { kind: 'installing', info }),
    ['Браузер: нужна', { state: available, mode: 'browser' }],
    ['Браузер: открыт', { state: available, mode: 'browser', openedInBrowser: true }],
    ['Полоса скрыта', { state: available, mode: 'install', dismissed: true }],
  ];
}
