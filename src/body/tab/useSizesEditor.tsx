import { useCallback, useState } from 'react';

import { SizesSheet } from '@/body/sizes/sheet/SizesSheet';
import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import { dateLong, dayKey } from '@/foundation/language/days';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { useSheet } from '@/foundation/ui/sheet/useSheet';

/** The sheet with a day's weight and girths: the way to open it, and its place on the page. */
export function useSizesEditor(
  sizes: BodySizesOfDiary,
  showToast: (request: ToastRequest) => void,
) {
  const { open: show, close, props } = useSheet();
  const [day, setDay] = useState('');
  const open = useCallback(
    (date = dayKey(new Date())) => {
      setDay(date);
      show();
    },
    [show],
  );
  const remove = (date: string) => {
    sizes.remove(date);
    close();
    showToast({
      message: `Размеры за ${dateLong(date)} удалены`,
      actionLabel: 'Вернуть',
      onAction: () => sizes.restore(date),
    });
  };
  const sheet = <SizesSheet sizes={sizes} initialDate={day} {...props} onDelete={remove} />;
  return { open, sheet };
}
