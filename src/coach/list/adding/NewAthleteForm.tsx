import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { InviteCode } from '@/coach/invites/InviteCode';
import { OneLineForm } from '@/coach/invites/OneLineForm';
import { inviteNewAthlete } from '@/coach/list/adding/inviteNewAthleteService';
import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useRequestRunner } from '@/foundation/useRequestRunner';
import type { ProfileInvite } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';

/** Makes a diary for somebody who isn't here yet, then shows its invitation. */
export function NewAthleteForm({ onAdded }: { onAdded?: () => void }) {
  const { ink } = useTheme();
  const token = useVandelorix(state => state.token);
  const session = useVandelorix(state => state.session);
  const refresh = useVandelorix(state => state.refresh);
  const [typed, setTyped] = useState('');
  const { busy, error, setError, run } = useRequestRunner(failure =>
    messageOf(
      failure,
      'Не удалось создать спортсмена.',
      'Нет связи с сервером. Попробуйте ещё раз.',
    ),
  );
  const [created, setCreated] = useState<{ name: string; invite: ProfileInvite } | null>(null);
  const name = typed.trim();

  const create = () =>
    run(async () => {
      if (!token || !session || !name) return;
      const invite = await inviteNewAthlete(token, name, session);
      setCreated({ name, invite });
      await refresh();
      onAdded?.();
    });

  if (created) {
    return (
      <View style={styles.form}>
        <Text style={[styles.text, ink.muted]}>
          {typo(
            `Дневник «${created.name}» создан. Отправьте спортсмену ссылку, по ней он зарегистрируется и попадёт в этот дневник. Если ссылка не откроется, подойдёт код.`,
          )}
        </Text>
        <InviteCode
          code={created.invite.code}
          expiresAt={created.invite.expires_at}
          kind="athlete"
        />
      </View>
    );
  }
  return (
    <OneLineForm
      label="Имя спортсмена"
      autoCapitalize="words"
      maxLength={MAX_LENGTH.person}
      value={typed}
      onChangeText={text => {
        setTyped(text);
        setError('');
      }}
      error={typo(error)}
      action="Создать и получить код"
      busy={busy}
      onSubmit={() => void create()}
    >
      <Text style={[styles.text, ink.muted]}>
        {typo('Имя видите только вы. При регистрации спортсмен укажет своё.')}
      </Text>
    </OneLineForm>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12 },
  text: face('regular', 15),
});
