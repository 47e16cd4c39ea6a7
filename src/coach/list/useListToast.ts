import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import type { ToastHandle } from '@/foundation/toast/useToast';

const listToast = createStore<{ request: ToastRequest | null }>({ request: null });

/** The coach's list tells it, of something that was done on another screen. */
export const tellList = (request: ToastRequest): void => listToast.set({ request });

/** Shows in the section what the list has to tell. */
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
