import { memo, useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { centred } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { Text } from '@/foundation/ui/Text';
import type { Profile } from '@/records/accountRecords';
import { avatarColor, initials } from '@/session/avatarLook';
import { loadProfilePhoto } from '@/session/profilePhotoService';
import { useVandelorix } from '@/session/useVandelorix';

export type PhotoOwner = Pick<Profile, 'id' | 'display_name' | 'photo_version'>;

interface AvatarProps {
  profile: PhotoOwner;
  size?: number;
}

/** The name stands beside it, so a screen reader passes it over. */
export const Avatar = memo(function Avatar({ profile, size = 44 }: AvatarProps) {
  const photo = useProfilePhoto(profile.id, profile.photo_version);
  const circle = { width: size, height: size, borderRadius: size / 2 };
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.circle, circle, { backgroundColor: avatarColor(profile.id) }]}
    >
      {photo ? (
        <Image accessibilityIgnoresInvertColors source={{ uri: photo }} style={circle} />
      ) : (
        <Text
          numberOfLines={1}
          allowFontScaling={false}
          style={[styles.letters, { fontSize: Math.round(size * 0.38) }]}
        >
          {initials(profile.display_name)}
        </Text>
      )}
    </View>
  );
});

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

const styles = StyleSheet.create({
  circle: { ...centred, overflow: 'hidden' },
  letters: { color: '#ffffff', fontFamily: fonts.heavy, letterSpacing: 0.5 },
});
