import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Group } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useCoverOnAutoClose } from '@/foundation/ui/sheet/useCoverOnAutoClose';
import { useIsStillOpen } from '@/foundation/ui/sheet/useIsStillOpen';
import { Text } from '@/foundation/ui/Text';
import { useRequestRunner } from '@/foundation/useRequestRunner';
import type { Profile } from '@/records/accountRecords';
import { Avatar, type PhotoOwner } from '@/session/Avatar';
import {
  type PhotoChangeResult,
  pickProfilePhoto,
  removeProfilePhoto,
  tellPhotoError,
  sessionPhotoPatch,
} from '@/session/profilePhotoService';
import { useVandelorix } from '@/session/useVandelorix';

interface PhotoSheetProps {
  profile: PhotoOwner;
  visible: boolean;
  onClose: () => void;
  onChanged?: (version: NonNullable<Profile['photo_version']> | null) => void;
}

export function PhotoSheet({ profile, visible, onClose, onChanged }: PhotoSheetProps) {
  const { ink } = useTheme();
  const updateSession = useVandelorix(session => session.updateSession);
  const { busy, error, setError, run } = useRequestRunner(failure => messageOf(failure, ''));
  const isSameOpening = useIsStillOpen(visible);
  const close = useCoverOnAutoClose(visible, onClose);
  const { id } = profile;

  const make = (change: () => Promise<PhotoChangeResult>) =>
    run(async () => {
      const result = await change();
      if ('error' in result) {
        if (!isSameOpening()) return tellPhotoError(result.error);
        throw new Error(result.error);
      }
      if (!('profile' in result)) return;
      const photo_version = result.profile.photo_version ?? null;
      updateSession(sessionPhotoPatch(id, photo_version));
      onChanged?.(photo_version);
      if (isSameOpening()) onClose();
    });

  return (
    <Sheet visible={visible} title="Фото профиля" onClose={close} onDismiss={() => setError('')}>
      <View style={styles.head}>
        <Avatar profile={profile} size={72} />
        <Text style={[styles.note, ink.muted]}>
          {typo('Видно тренеру и тем, у кого есть доступ к дневнику.')}
        </Text>
      </View>
      <Group>
        <Row
          title={busy ? 'Сохраняем…' : 'Выбрать фото'}
          chevron={false}
          onPress={() => void make(() => pickProfilePhoto(id, 'library'))}
        />
        <Row
          divider
          title="Сделать фото"
          chevron={false}
          onPress={() => void make(() => pickProfilePhoto(id, 'camera'))}
        />
        {profile.photo_version ? (
          <Row
            divider
            title="Убрать фото"
            chevron={false}
            onPress={() => void make(() => removeProfilePhoto(id))}
          />
        ) : null}
      </Group>
      <ErrorText>{error}</ErrorText>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  head: { ...inRow, paddingBottom: 8, gap: 16 },
  note: { flex: 1, ...face('regular', 14) },
});
