/*
 * Shows the photo of the own profile with the name and email of the signed-in user next to it.
 * User and profile come from separate hooks and either may be absent, so they are merged into one
 * owner object that feeds both the avatar and the photo sheet. Pressing the photo sets local state
 * that makes the sheet visible, and the sheet's onClose resets it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { Avatar } from '@/session/Avatar';
import { PhotoSheet } from '@/session/PhotoSheet';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';

/** Who is signed in, with the photo of the own diary. */
export function AccountPhoto() {
  const { colors } = useTheme();
  const user = useVandelorix(session => session.session?.user);
  const own = useOwnProfile();
  const [open, setOpen] = useState(false);
  // Null means there is no own profile to hang a photo on, and a viewer may not change it. In both
  // cases the press is disabled and the badge is left out.
  const canChange = own !== null && own.role !== 'viewer';
  // The profile's id wins over the user's, which only steps in while no profile is there. The
  // empty strings keep both fields plain strings when neither is known.
  const owner = {
    id: own?.id ?? user?.id ?? '',
    display_name: user?.display_name ?? '',
    photo_version: own?.photo_version,
  };
  return (
    <View style={styles.line}>
      <Pressable
        accessibilityLabel="Изменить фото"
        disabled={!canChange}
        onPress={() => setOpen(true)}
        pressedLook="card"
      >
        <Avatar profile={owner} size={66} />
        {canChange && (
          <View
            style={[
              styles.badge,
              { backgroundColor: colors.panelSoft, borderColor: colors.background },
            ]}
          >
            <CameraIcon color={colors.text} />
          </View>
        )}
      </Pressable>
      <View style={styles.words}>
        <Text style={[styles.name, { color: colors.text }]}>{user?.display_name || 'Аккаунт'}</Text>
        {user && <Text style={[styles.email, { color: colors.muted }]}>{user.email}</Text>}
      </View>
      {own && <PhotoSheet profile={owner} visible={open} onClose={() => setOpen(false)} />}
    </View>
  );
}

function CameraIcon({ color }: { color: string }) {
  // The const assertion keeps 'round' a literal type, which strokeLinejoin asks for; a plain
  // string would not type-check.
  const line = { stroke: color, strokeWidth: 2, strokeLinejoin: 'round' } as const;
  return (
    <Svg width={14} height={14} viewBox="0 0 24 24" fill="none">
      <Path d="M3 8h4l2-3h6l2 3h4v11H3z" {...line} />
      <Circle cx={12} cy={13} r={3.5} {...line} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  line: { paddingVertical: 8, flexDirection: 'row', alignItems: 'center', gap: 16 },
  badge: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
  name: face('heavy', 20),
  email: face('regular', 14),
});
