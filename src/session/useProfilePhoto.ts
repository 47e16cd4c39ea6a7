import { useEffect, useState } from 'react';

import type { Profile } from '@/records/accountRecords';
import { loadProfilePhoto } from '@/session/profilePhotoService';
import { useVandelorix } from '@/session/useVandelorix';

/** The photo once it is loaded, else null. */
export function useProfilePhoto(
  profileId: string,
  version: Profile['photo_version'],
): string | null {
  const key = version ? `${profileId}:${version}` : '';
  const [loaded, setLoaded] = useState<{ key: string; photo: string | null }>();
  // A photo that did not come is asked for again when the server is back.
  const offline = useVandelorix(session => session.offline);

  useEffect(() => {
    if (!version) return undefined;
    let current = true;
    void loadProfilePhoto(profileId, version).then(photo => current && setLoaded({ key, photo }));
    return () => void (current = false);
  }, [profileId, version, key, offline]);

  return key && loaded?.key === key ? loaded.photo : null;
}
