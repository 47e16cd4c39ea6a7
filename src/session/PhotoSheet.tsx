import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import type { Profile } from '@/records/accountRecords';
import { Avatar, type PhotoOwner } from '@/session/Avatar';
import {
  type PhotoChange,
  pickProfilePhoto,
  removeProfilePhoto,
} from '@/session/profilePhotoService';
import { useVandelorix } from '@/session/useVandelorix';

interface PhotoSheetProps {
  profile: PhotoOwner;
  visible: boolean;
  onClose: () => void;
  onChanged?: (version: NonNullable<Profile['photo_version']> | null) => void;
}

export function PhotoSheet({ profile, visible, onClose, onChanged }: PhotoSheetProps) {
  const { colors } = useTheme();
  const updateSession = useVandelorix(session => session.updateSession);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const { id } = profile;

  async function run(change: () => Promise<PhotoChange>) {
    if (busy) return;
    setBusy(true);
    setError('');
    const result = await change();
    setBusy(false);
    if ('error' in result) setError(result.error);
    if (!('profile' in result)) return;
    const photo_version = result.profile.photo_version ?? null;
    updateSession(session => ({
      ...session,
      profiles: session.profiles.map(one => (one.id === id ? { ...one, photo_version } : one)),
    }));
    onChanged?.(photo_version);
    onClose();
  }

  return (
    <Sheet visible={visible} title="Фото профиля" onClose={onClose} onDismiss={() => setError('')}>
      <View style={styles.head}>
        <Avatar profile={profile} size={72} />
        <Text style={[styles.note, { color: colors.muted }]}>
          {typo('Видно тренеру и тем, у кого есть доступ к дневнику.')}
        </Text>
      </View>
      <Group>
        <Row
          title={busy ? 'Сохраняем…' : 'Выбрать фото'}
          chevron={false}
          onPress={() => void run(() => pickProfilePhoto(id, 'library'))}
        />
        <Row
          divider
          title="Сделать фото"
          chevron={false}
          onPress={() => void run(() => pickProfilePhoto(id, 'camera'))}
        />
        {profile.photo_version ? (
          <Row
            divider
            title="Убрать фото"
            chevron={false}
            onPress={() => void run(() => removeProfilePhoto(id))}
          />
        ) : null}
      </Group>
      {error !== '' && (
        <Text accessibilityLiveRegion="polite" style={[styles.error, { color: colors.worse }]}>
          {error}
        </Text>
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  head: { paddingBottom: 8, flexDirection: 'row', alignItems: 'center', gap: 16 },
  note: { flex: 1, ...face('regular', 14) },
  error: face('semibold', 14),
});
