import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useSurface } from '@/foundation/ui/useWorkoutStyles';
import { Avatar, type PhotoOwner } from '@/session/Avatar';

export function AccountCard({ profile, onPress }: { profile: PhotoOwner; onPress: () => void }) {
  const { colors, radius } = useTheme();
  const surface = useSurface();
  return (
    <Pressable
      onPress={onPress}
      pressedLook="card"
      style={[styles.card, surface, { borderRadius: radius.lg }]}
    >
      <Avatar profile={profile} size={48} />
      <Text numberOfLines={1} style={[styles.name, { color: colors.text }]}>
        {profile.display_name}
      </Text>
      <Chevron />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { padding: 14, flexDirection: 'row', alignItems: 'center', gap: 14 },
  name: { flex: 1, ...face('heavy', 18) },
});
