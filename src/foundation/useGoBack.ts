import { type Href, useRouter } from 'expo-router';

/**
 * Gives a function that leads to the screen before. One that was loaded anew has none, and leads to `otherwise`:
 * where an athlete's diary shows the screen too, that comes from `useDiaryPage`.
 */
export function useGoBack(otherwise: Href): () => void {
  const router = useRouter();
  return () => (router.canGoBack() ? router.back() : router.replace(otherwise));
}
