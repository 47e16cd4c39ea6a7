import { memo } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { Text } from '@/foundation/ui/Text';
import type { Profile } from '@/records/accountRecords';
import { avatarColor, initials } from '@/session/avatarLook';
import { useProfilePhoto } from '@/session/useProfilePhoto';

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

const styles = StyleSheet.create({
  circle: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  letters: { color: '#ffffff', fontFamily: fonts.heavy, letterSpacing: 0.5 },
});
