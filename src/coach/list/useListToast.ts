import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { listToast } from '@/coach/list/listToastStore';
import { useStore } from '@/foundation/store/useStore';
import type { ToastHandle } from '@/foundation/toast/useToast';

/** Shows in the section what was done with a diary on the athlete's own screen. */
export function useListToast(show: ToastHandle['show'], isSection: boolean) {
  const request = useStore(listToast, ({ request: waiting }) => waiting);
  useFocusEffect(
    useCallback(() => {
      if (!request || !isSection) return;
      listToast.set({ request: null });
      show(request);
    }, [request, isSection, show]),
  );
}
