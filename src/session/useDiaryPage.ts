import type { Href } from 'expo-router';

import { useIsOwnDiary } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';

type Section = '/workout' | '/plan' | '/dashboard' | '/dashboard?section=body';

/**
 * Where the open diary shows this. The sections show only one's own: for an athlete's, pages of his stand in their
 * place. `useGoBack(useDiaryPage('/plan'))` leads a page that was loaded anew back into its own diary.
 */
export function useDiaryPage(section: Section): Href {
  const isOwn = useIsOwnDiary();
  const id = useVandelorix(({ selectedProfile }) => selectedProfile?.id);
  if (isOwn) return section;
  const athletes = {
    '/workout': `/athlete?id=${id}`,
    '/plan': `/athlete-plan?profileId=${id}`,
    '/dashboard': `/athlete-body?profileId=${id}`,
    '/dashboard?section=body': `/athlete-body?profileId=${id}&section=body`,
  } as const;
  return athletes[section];
}
