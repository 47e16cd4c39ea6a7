import type { Href } from 'expo-router';

import { useGoBack } from '@/foundation/useGoBack';
import { useIsOwnDiary } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';

/** As `useGoBack`, but the sections show one's own diary: out of an athlete's it leads to his page. */
export function useGoBackInDiary(otherwise: Href): () => void {
  const isOwn = useIsOwnDiary();
  const id = useVandelorix(({ selectedProfile }) => selectedProfile?.id);
  return useGoBack(isOwn ? otherwise : { pathname: '/athlete', params: { id } });
}
