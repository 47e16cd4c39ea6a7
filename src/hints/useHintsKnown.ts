import { useStore } from '@/foundation/store/useStore';
import { hintStore } from '@/hints/hintStore';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';
import { useTrainingPreferences } from '@/training-data/goals/useTrainingPreferences';

/** False while nobody can say which hint a page will have: coming later, it would push the page down. */
export function useHintsKnown(): boolean {
  const userId = useVandelorix(({ session }) => session?.user.id);
  const ownId = useOwnProfile()?.id;
  const isRead = useStore(
    hintStore.store,
    all => userId !== undefined && Boolean(all[userId]?.known),
  );
  const preferences = useTrainingPreferences(ownId);
  return isRead && (!ownId || preferences !== null);
}
