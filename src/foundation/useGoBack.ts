import { type Href, useRouter } from 'expo-router';

/** To the screen before; one that was opened from a link has none, and leads to the given address. */
export function useGoBack(otherwise: Href): () => void {
  const router = useRouter();
  return () => (router.canGoBack() ? router.back() : router.replace(otherwise));
}
