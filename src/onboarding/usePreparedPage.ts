import { type Href, router, useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

/** By then the page itself has come to rest. */
const READING_MS = 600;

/**
 * Draws the next page while this one is read, so that it opens at once. In one go: were it interrupted by
 * somebody who leaves, the router would make the sections anew later, and he would be back at the first of them.
 */
export function usePreparedPage(next: Href): void {
  useFocusEffect(
    useCallback(() => {
      const timer = setTimeout(() => router.prefetch(next, { inTransition: false }), READING_MS);
      return () => clearTimeout(timer);
    }, [next]),
  );
}
