import { useFocusEffect } from 'expo-router';
import { type ReactNode, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';

import { useOffline } from '@/engine/useOffline';
import { useWorkout } from '@/engine/useWorkout';
import { plural, typo, withUnit } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useVandelorix } from '@/session/useVandelorix';

const waitingText = (count: number) =>
  `${withUnit(count, plural(count, 'тренировка ждёт', 'тренировки ждут', 'тренировок ждут'))} отправки на сервер. Нажмите, чтобы повторить`;

const refusedText = (count: number, reason: string) => {
  const word = plural(
    count,
    'тренировка не принята',
    'тренировки не приняты',
    'тренировок не приняты',
  );
  return typo(
    `${withUnit(count, word)} сервером: ${reason.replace(/\.$/, '')}. Всё сохранено на телефоне. Нажмите, чтобы повторить`,
  );
};

const OFFLINE = typo('Нет связи с сервером. Всё записывается на телефон и отправится само');

/** What a user has to know about the way of his workouts to the server. */
export function SyncNotices({ openError }: { openError: string }) {
  const { colors } = useTheme();
  const waiting = useWorkout(store => store.pendingUploads - store.failedUploads);
  const refused = useWorkout(store => store.failedUploads);
  const reason = useWorkout(store => store.uploadError);
  const notice = useWorkout(store => store.syncNotice);
  const storeOffline = useOffline();
  const sessionOffline = useVandelorix(session => session.offline);
  const retry = useWorkout(store => store.retrySync);
  const dismiss = useWorkout(store => store.dismissSyncNotice);
  const offline = storeOffline || sessionOffline;
  const running = useWorkout(store => store.active !== null);
  const askSession = useVandelorix(session => session.refresh);
  // To the uploads a session that was ended elsewhere looks like a lost network: they would wait for ever.
  const mayHaveEnded = storeOffline && !sessionOffline && !running;
  // The session asks so seldom that a lost network would show long after its return.
  const isBack = sessionOffline && !storeOffline;
  const unsure = mayHaveEnded || isBack;
  useFocusEffect(useCallback(() => void (unsure && askSession()), [unsure, askSession]));
  if (waiting <= 0 && refused === 0 && !notice && !offline && !openError) return null;

  return (
    <View style={styles.notices}>
      {waiting > 0 && (
        <Notice color={colors.warning} onPress={retry}>
          {waitingText(waiting)}
        </Notice>
      )}
      {refused > 0 && (
        <Notice color={colors.worse} onPress={retry}>
          {refusedText(refused, reason)}
        </Notice>
      )}
      {notice ? (
        <Notice color={colors.faint} onPress={dismiss} hint="Скрыть">
          {notice}
        </Notice>
      ) : null}
      {offline && <Text style={[styles.text, { color: colors.faint }]}>{OFFLINE}</Text>}
      {openError ? (
        <Text accessibilityLiveRegion="polite" style={[styles.text, { color: colors.worse }]}>
          {openError}
        </Text>
      ) : null}
    </View>
  );
}

interface NoticeProps {
  color: string;
  onPress: () => void;
  hint?: string;
  children: ReactNode;
}

function Notice({ color, onPress, hint, children }: NoticeProps) {
  const { colors, lines, radius } = useTheme();
  return (
    <Pressable
      accessibilityHint={hint}
      onPress={onPress}
      pressedLook="card"
      style={[
        styles.notice,
        { borderColor: colors.border, borderWidth: lines.card, borderRadius: radius.md },
      ]}
    >
      <Text style={[styles.text, { color }]}>{children}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  notices: { gap: 10 },
  notice: { minHeight: 44, paddingHorizontal: 14, paddingVertical: 12, justifyContent: 'center' },
  text: face('regular', 14),
});
