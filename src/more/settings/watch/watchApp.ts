import type { WearConnection, WearAppTransfer } from '@/engine/watch/wearStore';
import { fixed1 } from '@/foundation/language/russian';
import { compareVersions } from '@/more/updates/notes/compareVersions';

const IN_TOUCH_MS = 15_000;

export const isWatchConnected = ({ seen }: WearConnection, now: number): boolean =>
  now - seen < IN_TOUCH_MS;

export interface WatchApp {
  /** The newest version that can be sent; empty while it is unknown. */
  offered: string;
  checkFailed: boolean;
  sending: boolean;
  transfer: WearAppTransfer | null;
  /** False until the phone has told whether a transfer is under way. */
  statusKnown: boolean;
}

/** Keeps the present transfer when the told status is from before it began. */
export function laterTransfer(
  held: WearAppTransfer | null,
  told: WearAppTransfer | null | undefined,
) {
  if (!told?.phase || (held && held.time > told.time)) return held;
  return told;
}

interface SendRow {
  title: string;
  hint: string;
  canSend: boolean;
}

/** The transfer to show, and the row that starts one. */
export function watchAppView(
  { offered, checkFailed, sending, transfer, statusKnown }: WatchApp,
  connection: WearConnection,
  { now, workoutActive }: { now: number; workoutActive: boolean },
): { shown: TransferView | null; sendRow: SendRow | null } {
  const connected = isWatchConnected(connection, now);
  const upToDate = connected && offered !== '' && compareVersions(connection.version, offered) >= 0;
  const isOfInterest = sending || offered === '' || transfer?.version === offered;
  const shown =
    transfer && isOfInterest ? describeTransfer(transfer, connection.version, now) : null;
  if (shown && !shown.retry) return { shown, sendRow: null };

  const hint = () => {
    if (checkFailed) return 'Не удалось проверить версию';
    if (upToDate) return 'Обновление не требуется';
    if (workoutActive) return 'Доступно после тренировки';
    return connected ? 'Подтвердите установку на часах' : 'Откройте Vandelorix на часах';
  };
  return {
    shown,
    sendRow: {
      title: shown ? 'Передать повторно' : 'Передать обновление',
      hint: hint(),
      canSend:
        statusKnown && connected && !sending && offered !== '' && !upToDate && !workoutActive,
    },
  };
}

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
  { version, time, phase, size = 0, received = 0 }: WearAppTransfer,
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
