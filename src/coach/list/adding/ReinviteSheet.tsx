import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { InviteCode } from '@/coach/invites/InviteCode';
import { createProfileInvite } from '@/coach/invites/inviteService';
import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import type { Profile, ProfileInvite } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';

const HOW =
  ' Отправьте ему ссылку, по ней он зарегистрируется и попадёт в этот дневник. Прежние ссылки больше не действуют.';
const NO_ANSWER = 'Не удалось получить приглашение. Проверьте связь и откройте ещё раз.';

interface ReinviteSheetProps {
  /** The sheet is closed while there is none. */
  profile: Profile | null | undefined;
  onClose: () => void;
}

/** A fresh invitation for a diary that still waits for its athlete. */
export function ReinviteSheet({ profile = null, onClose }: ReinviteSheetProps) {
  const { content, opening } = useLastContent(profile, profile?.id ?? null);
  return (
    <Sheet visible={profile !== null} title="Приглашение" onClose={onClose}>
      {content && <Invitation key={opening} profile={content} />}
    </Sheet>
  );
}

function Invitation({ profile: { id, display_name: name } }: { profile: Profile }) {
  const { colors, ink } = useTheme();
  const token = useVandelorix(session => session.token);
  const refresh = useVandelorix(session => session.refresh);
  const [answer, setAnswer] = useState<ProfileInvite | { error: string } | null>(null);

  useEffect(() => {
    let dropped = false;
    if (token) {
      createProfileInvite(token, id, 'self', 'owner').then(
        invite => !dropped && setAnswer(invite),
        (failure: unknown) => {
          if (dropped) return;
          setAnswer({ error: messageOf(failure, undefined, NO_ANSWER) });
          void refresh(); // The athlete may have joined meanwhile.
        },
      );
    }
    return () => void (dropped = true);
  }, [id, token, refresh]);

  const hasFailed = answer !== null && 'error' in answer;
  return (
    <View style={styles.body}>
      {hasFailed ? (
        <ErrorText>{answer.error}</ErrorText>
      ) : (
        <Text style={[styles.text, ink.muted]}>
          {typo(`Дневник «${name}» ждёт спортсмена.${HOW}`)}
        </Text>
      )}
      {answer === null && <ActivityIndicator color={colors.muted} style={styles.waits} />}
      {answer && 'code' in answer && (
        <InviteCode code={answer.code} expiresAt={answer.expires_at} kind="athlete" />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  body: { gap: 12 },
  text: face('regular', 15),
  // As high as the code, so that the sheet doesn't jump when it comes.
  waits: { height: 220 },
});
