import { type Href, router, useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

/** By then the page itself has come to rest. */
const READING_MS = 600;

/** Draws the next page while this one is read, so that it opens at once. */
export function usePreparedPage(next: Href): void {
  useFocusEffect(
    useCallback(() => {
      const timer = setTimeout(() => router.prefetch(next), READING_MS);
      return () => clearTimeout(timer);
    }, [next]),
  );
}
