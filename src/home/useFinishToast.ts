import { useFocusEffect, useRouter } from 'expo-router';
import { type ReactElement, useCallback } from 'react';

import { requestUndo, takeFinishNotice } from '@/coach/coachFinishStore';
import { useToast } from '@/foundation/toast/useToast';

const ABOVE_THE_EDGE = 86;

/** Tells a coach once that he has finished an athlete's workout, and offers to take it back. */
export function useFinishToast(): ReactElement {
  const router = useRouter();
  const { show, element } = useToast({ bottom: ABOVE_THE_EDGE });
  useFocusEffect(
    useCallback(() => {
      const notice = takeFinishNotice();
      if (!notice) return;
      show({
        message: ['Тренировка завершена', notice.name].filter(Boolean).join(' · '),
        actionLabel: 'Вернуть',
        onAction: () => {
          requestUndo(notice);
          router.navigate(`/athlete?id=${notice.profileId}`);
        },
      });
    }, [show, router]),
  );
  return element;
}
