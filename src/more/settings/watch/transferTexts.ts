import type { WearTransfer } from '@/engine/watch/wearStore';
import { fixed1 } from '@/foundation/language/russian';
import { compareVersions } from '@/more/updates/notes/compareVersions';

export interface TransferView {
  title: string;
  hint: string;
  /** Whole, from 0 to 100; absent while nobody can tell. */
  percent?: number;
  /** True when the transfer has to be started again. */
  retry?: boolean;
}

const STUCK_AFTER_MS = 900_000;
/** The first version of the watch app that asks by itself whether to install an update. */
const ASKS_BY_ITSELF = '0.1.5';

export function describeTransfer(
  { version, time, phase, size = 0, received = 0 }: WearTransfer,
  watchVersion: string,
  now: number,
): TransferView {
  const hasAtLeast = (wanted: string) =>
    watchVersion !== '' && compareVersions(watchVersion, wanted) >= 0;

  if (hasAtLeast(version)) {
    return { title: 'Обновление установлено', hint: `На часах Wear ${watchVersion}`, percent: 100 };
  }
  switch (phase) {
    case 'failed':
      return {
        title: 'Передача прервана',
        hint: 'Проверьте подключение и повторите.',
        retry: true,
      };
    case 'ready':
      return {
        title: 'Готово к установке',
        hint: 'На часах нажмите «Установить» и подтвердите обновление.',
        percent: 100,
      };
    case 'download':
      return describeDownload(Math.min(Math.max(received, 0), size), size);
    default: {
      const isStuck = now - time > STUCK_AFTER_MS;
      return {
        title: isStuck ? 'Ждём подтверждения' : 'Передаём на часы',
        hint: hasAtLeast(ASKS_BY_ITSELF)
          ? 'Передача может занять несколько минут. Можно свернуть приложение.'
          : 'Передача занимает несколько минут. Затем на часах выберите «Версия» → «Проверить». Если файла ещё нет, подождите и проверьте снова.',
        retry: isStuck,
      };
    }
  }
}

function describeDownload(received: number, size: number): TransferView {
  if (size <= 0) return { title: 'Скачиваем на телефон', hint: 'Готовим загрузку…' };
  return {
    title: received === size ? 'Проверяем файл' : 'Скачиваем на телефон',
    hint: `${megabytes(received)} из ${megabytes(size)} МБ. Затем отправим файл на часы.`,
    percent: Math.floor((received * 100) / size),
  };
}

const megabytes = (bytes: number) => fixed1(bytes / 1_000_000);
