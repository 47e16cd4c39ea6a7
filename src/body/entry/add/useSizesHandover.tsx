import { useRef, useState } from 'react';

import { clearManualDraft } from '@/body/entry/manualDraftStore';
import { SizesSheet } from '@/body/sizes/sheet/SizesSheet';
import { useBodySizes } from '@/body/sizes/useBodySizes';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { useToday } from '@/foundation/useToday';
import { useVandelorix } from '@/session/useVandelorix';

interface Target {
  /** The diary of a weight that was entered in the form; null for a link to the sizes. */
  weightOf: string | null;
  day: string | null;
  weight?: string;
  /** False while the sheet slides away. */
  open: boolean;
}

interface HandoverOptions {
  /** The screen was opened for the sizes. */
  byLink: boolean;
  leave: () => void;
  showToast: (request: ToastRequest) => void;
}

/** A weight by itself is no measurement of the analyser: it goes to the day's sizes. */
export function useSizesHandover({ byLink, leave, showToast }: HandoverOptions) {
  const today = useToday();
  const sizes = useBodySizes();
  const diary = useVandelorix(session => session.selectedProfile);
  const canEdit = useVandelorix(session => session.canEdit);
  const [target, setTarget] = useState<Target | null>(
    byLink ? { weightOf: null, day: null, open: true } : null,
  );
  const leaves = useRef(false);

  function close(thenLeave: boolean) {
    leaves.current = thenLeave;
    setTarget(last => last && { ...last, open: false });
  }
  function saved() {
    if (target?.weightOf) void clearManualDraft(target.weightOf);
    close(true);
  }
  function remove(day: string) {
    sizes.remove(day);
    close(false);
    showToast({
      message: 'Запись удалена',
      actionLabel: 'Вернуть',
      onAction: () => sizes.restore(day),
    });
  }
  function dismissed() {
    setTarget(null);
    if (leaves.current) leave();
  }

  const isShown = target && diary && canEdit && (target.weightOf ?? diary.id) === diary.id;
  return {
    hand: (diaryId: string, day: string, weight: string) =>
      setTarget({ weightOf: diaryId, day, weight, open: true }),
    sheet: isShown ? (
      <SizesSheet
        key={diary.id}
        sizes={sizes}
        initialDate={target.day ?? today}
        initialWeight={target.weight}
        visible={target.open}
        onClose={() => close(target.weightOf === null)}
        onSaved={saved}
        onDelete={remove}
        onDismiss={dismissed}
      />
    ) : null,
  };
}
