import { type Href, useIsFocused, useRouter } from 'expo-router';
import { useEffect } from 'react';

/** By then the page itself has come to rest. */
const READING_MS = 600;

/** Draws the next page while this one is read, so that it opens at once. */
export function usePreparedPage(next: Href): void {
  const router = useRouter();
  const isRead = useIsFocused();
  useEffect(() => {
    if (!isRead) return undefined;
    const timer = setTimeout(() => router.prefetch(next), READING_MS);
    return () => clearTimeout(timer);
  }, [router, isRead, next]);
}
