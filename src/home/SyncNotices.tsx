import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';

import { useHasWaitedLong } from '@/engine/useHasWaitedLong';
import { useOffline } from '@/engine/useOffline';
import { useWorkout } from '@/engine/useWorkout';
import { plural, typo, withUnit } from '@/foundation/language/russian';
import { useStorageWarningText } from '@/foundation/store/useStorageWarningText';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Text } from '@/foundation/ui/Text';
import { useVandelorix } from '@/session/useVandelorix';
import { Notice, SyncProblemNotices } from '@/workout-ui/SyncProblemNotices';

const waitingText = (count: number) =>
  `${withUnit(count, plural(count, 'тренировка ждёт', 'тренировки ждут', 'тренировок ждут'))} отправки на сервер. Нажмите, чтобы повторить`;

const OFFLINE = typo('Нет связи с сервером');
const KEPT = typo('Всё записывается на телефон и отправится само');

/** What a user has to know about the way of his workouts to the server. */
export function SyncNotices({ openError }: { openError: string }) {
  const { colors, ink } = useTheme();
  const waiting = useWorkout(store => store.pendingUploads - store.failedUploads);
  const refused = useWorkout(store => store.failedUploads);
  const warning = useStorageWarningText();
  const notice = useWorkout(store => store.syncNotice);
  const isLost = useOffline();
  // Uploads that have only just begun are not mentioned.
  const isHeldUp = useHasWaitedLong(waiting > 0);
  const sessionOffline = useVandelorix(session => session.offline);
  const retry = useWorkout(store => store.retrySync);
  const offline = isLost || sessionOffline;
  const askSession = useVandelorix(session => session.refresh);
  // The session asks until there is an answer, but so seldom that it would show a lost network long
  // after its return.
  const unsure = isLost !== sessionOffline;
  useFocusEffect(useCallback(() => void (unsure && askSession()), [unsure, askSession]));
  if (!isHeldUp && refused === 0 && !notice && !warning && !offline && !openError) {
    return null;
  }

  return (
    <View style={styles.notices}>
      {isHeldUp && (
        <Notice color={colors.warning} onPress={retry}>
          {waitingText(waiting)}
        </Notice>
      )}
      <SyncProblemNotices />
      {offline && (
        <Text style={[styles.text, ink.faint]}>{warning ? OFFLINE : `${OFFLINE}. ${KEPT}`}</Text>
      )}
      <ErrorText>{openError}</ErrorText>
    </View>
  );
}

const styles = StyleSheet.create({
  notices: { gap: 10 },
  text: face('regular', 14),
});
