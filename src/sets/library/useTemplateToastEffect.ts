import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback } from 'react';

import { typo } from '@/foundation/language/russian';
import type { ToastHandle } from '@/foundation/toast/useToast';
import { takeOwnSetNotice } from '@/sets/own/ownTemplateStore';
import type { OwnTemplates } from '@/sets/own/useOwnSets';

/** Says what has become of an own template, wherever it was saved or deleted, as soon as this screen is seen. */
export function useTemplateToastEffect(
  { notice, restore }: OwnTemplates,
  { show }: ToastHandle,
  open: (set: { kind: 'set'; id: string }) => void,
): void {
  const key = notice?.key;
  useFocusEffect(
    useCallback(() => {
      const taken = key === undefined ? null : takeOwnSetNotice();
      if (!taken) return;
      const { kind, diaryId, id, name } = taken;
      const saved = kind === 'saved';
      const fate = { saved: 'сохранён', deleted: 'удалён', gone: 'удалён на другом устройстве' }[
        kind
      ];
      show({
        message: typo(`Набор «${name}» ${fate}`),
        actionLabel: saved ? 'Открыть' : 'Вернуть',
        onAction: () => (saved ? open({ kind: 'set', id }) : restore(id, diaryId)),
      });
    }, [key, show, open, restore]),
  );
}
