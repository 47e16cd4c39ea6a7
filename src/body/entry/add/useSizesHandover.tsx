import { useState } from 'react';

import { clearManualDraft } from '@/body/entry/manualDraftStore';
import { SizesSheet } from '@/body/sizes/sheet/SizesSheet';
import { useBodySizes } from '@/body/sizes/useBodySizes';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { useSheet } from '@/foundation/ui/sheet/useSheet';
import { useToday } from '@/foundation/useToday';
import { useVandelorix } from '@/session/useVandelorix';

/** A weight that was entered in the form of the analyser's measurements. */
interface HandedWeight {
  diaryId: string;
  day: string;
  text: string;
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
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const { open, close, props } = useSheet(byLink);
  const [weight, setWeight] = useState<HandedWeight | null>(null);

  function hand(handed: HandedWeight) {
    setWeight(handed);
    open();
  }
  function saved() {
    if (weight) void clearManualDraft(weight.diaryId);
    close(leave);
  }
  function remove(day: string) {
    sizes.remove(day);
    close();
    showToast({
      message: 'Запись удалена',
      actionLabel: 'Вернуть',
      onAction: () => sizes.restore(day),
    });
  }

  const isOfDiary = !weight || weight.diaryId === diaryId;
  const sheet = isOfDiary && (
    <SizesSheet
      {...props}
      key={diaryId}
      sizes={sizes}
      initialDate={weight?.day ?? today}
      initialWeight={weight?.text}
      onClose={() => close(weight ? undefined : leave)}
      onSaved={saved}
      onDelete={remove}
    />
  );
  return { hand, sheet };
}
