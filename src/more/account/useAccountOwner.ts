import type { PhotoOwner } from '@/session/Avatar';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';

/** The account's name with the photo of its own diary. */
export function useAccountOwner(): PhotoOwner {
  const user = useVandelorix(({ session }) => session?.user);
  const own = useOwnProfile();
  return {
    id: own?.id ?? user?.id ?? '',
    display_name: user?.display_name ?? '',
    photo_version: own?.photo_version,
  };
}
