import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { Avatar, type PhotoOwner } from '@/session/Avatar';

export function AccountCard({ profile, onPress }: { profile: PhotoOwner; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <Group>
      <Pressable onPress={onPress} pressedLook="row" style={styles.card}>
        <Avatar profile={profile} size={48} />
        <Text numberOfLines={2} style={[styles.name, { color: colors.text }]}>
          {profile.display_name}
        </Text>
        <Chevron />
      </Pressable>
    </Group>
  );
}

const styles = StyleSheet.create({
  card: {
    paddingHorizontal: 16,
    paddingVertical: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
  },
  name: { flex: 1, ...face('heavy', 18) },
});
