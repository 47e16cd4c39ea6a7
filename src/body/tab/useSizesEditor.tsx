import { useCallback, useState } from 'react';

import { SizesSheet } from '@/body/sizes/sheet/SizesSheet';
import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import { dateLong, dayKey } from '@/foundation/language/days';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { useVandelorix } from '@/session/useVandelorix';

interface Target {
  diaryId: string;
  date: string;
  /** False while the sheet slides away. */
  open: boolean;
  /** Another one for every opening. */
  key: number;
}

/** The sheet with a day's weight and girths: the way to open it, and its place on the page. */
export function useSizesEditor(
  sizes: BodySizesOfDiary,
  showToast: (request: ToastRequest) => void,
) {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const canEdit = useVandelorix(session => session.canEdit);
  const [target, setTarget] = useState<Target | null>(null);

  const open = useCallback(
    (date = dayKey(new Date())) => {
      if (!diaryId || !canEdit) return;
      setTarget(last => ({ diaryId, date, open: true, key: (last?.key ?? 0) + 1 }));
    },
    [diaryId, canEdit],
  );
  const close = () => setTarget(last => last && { ...last, open: false });
  // Only a closed sheet is removed, because a press may have opened it again at that very moment.
  const gone = () => setTarget(last => (last?.open ? last : null));
  const remove = (date: string) => {
    sizes.remove(date);
    close();
    showToast({
      message: `Размеры за ${dateLong(date)} удалены`,
      actionLabel: 'Вернуть',
      onAction: () => sizes.restore(date),
    });
  };

  const isShown = target?.diaryId === diaryId && canEdit;
  const sheet = isShown && target && (
    <SizesSheet
      key={target.key}
      sizes={sizes}
      initialDate={target.date}
      visible={target.open}
      onDelete={remove}
      onClose={close}
      onDismiss={gone}
    />
  );
  return { open, sheet };
}
