import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback } from 'react';

import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import type { ToastHandle } from '@/foundation/toast/useToast';

const listToast = createStore<{ request: ToastRequest | null }>({ request: null });

/** Shows a toast on the coach's list of athletes, about something that was done on another screen. */
export const showListToast = (request: ToastRequest): void => listToast.set({ request });

/** Shows in the section what the list has to tell. */
export function useListToastEffect(show: ToastHandle['show'], isSection: boolean) {
  const request = useStore(listToast, ({ request: waiting }) => waiting);
  useFocusEffect(
    useCallback(() => {
      if (!request || !isSection) return;
      listToast.set({ request: null });
      show(request);
    }, [request, isSection, show]),
  );
}
