import type { WearConnection, WearTransfer } from '@/engine/watch/wearStore';
import { describeTransfer, type TransferView } from '@/more/settings/watch/transferTexts';
import { compareVersions } from '@/more/updates/notes/compareVersions';

const IN_TOUCH_MS = 15_000;

export const isInTouch = ({ seen }: WearConnection, now: number): boolean =>
  now - seen < IN_TOUCH_MS;

export interface WatchApp {
  /** The newest version that can be sent; empty while it is unknown. */
  offered: string;
  checkFailed: boolean;
  sending: boolean;
  transfer: WearTransfer | null;
  /** False until the phone has told whether a transfer is under way. */
  statusKnown: boolean;
}

/** Keeps the present transfer when the told status is from before it began. */
export function laterTransfer(held: WearTransfer | null, told: WearTransfer | null | undefined) {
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
  const connected = isInTouch(connection, now);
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
