import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { connection, wear } from '@/engine/watch/wearStore';
import { useReduceMotion } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row, useRowDivider } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { useNow } from '@/foundation/useNow';
import { MoreSubpage } from '@/more/MoreSubpage';
import { HAS_HEALTH_CONNECT, HealthConnectRows } from '@/more/settings/watch/HealthConnectRows';
import { useWatchApp } from '@/more/settings/watch/useWatchApp';
import { type TransferView, isWatchConnected, watchAppView } from '@/more/settings/watch/watchApp';
import { SwitchRow } from '@/more/SwitchRow';
import { DownloadBar } from '@/more/updates/apk/DownloadBar';

export function WatchSettings() {
  // Compared with the time again and again, because nothing tells when the connection ends.
  const now = useNow();
  const connected = isWatchConnected(connection, now);
  return (
    <MoreSubpage title="Часы">
      <Group>
        <Row
          title="Vandelorix Wear"
          value={connected ? connection.version : 'Нет связи'}
          hint={connected ? compatibility() : 'Откройте Vandelorix на часах'}
        />
      </Group>
      <GroupTitle>Тренировка</GroupTitle>
      <Group>
        <Row
          title="Синхронизация"
          hint="Подходы и пульс сохраняются в личном дневнике на сервере"
          value={connected && connection.compatible ? 'На связи' : 'Ожидание'}
        />
        <RestTimerRow />
      </Group>
      {HAS_HEALTH_CONNECT && <HealthConnectRows />}
      <WatchAppRows now={now} />
    </MoreSubpage>
  );
}

const compatibility = () => (connection.compatible ? 'Версии совместимы' : 'Обновите приложение');

function RestTimerRow() {
  const isOn = useWorkout(store => store.restTimerEnabled);
  const setOn = useWorkout(store => store.setRestTimerEnabled);
  return <SwitchRow divider title="Таймер отдыха" value={isOn} onChange={setOn} />;
}

/** Sends a newer version of the watch app to the watch. */
function WatchAppRows({ now }: { now: number }) {
  const workoutActive = useWorkout(store => store.active !== null);
  const { app, checkAgain, send } = useWatchApp();
  const { shown, sendRow } = watchAppView(app, connection, { now, workoutActive });
  return (
    <>
      <GroupTitle>Приложение на часах</GroupTitle>
      <Group>
        <Row
          title={wear?.latestVersion ? 'Версия на сервере' : 'Версия в комплекте'}
          value={app.checkFailed ? 'Повторить' : app.offered || '…'}
          onPress={app.checkFailed ? checkAgain : undefined}
        />
        {shown && <TransferCard state={shown} />}
        {sendRow && (
          <Row
            divider
            title={sendRow.title}
            hint={sendRow.hint}
            onPress={sendRow.canSend ? () => void send() : undefined}
          />
        )}
      </Group>
    </>
  );
}

/** Shows how far the watch app has been sent to the watch. */
export function TransferCard({ state }: { state: TransferView }) {
  const { colors, ink } = useTheme();
  const line = useRowDivider();
  const reduceMotion = useReduceMotion();
  const { title, hint, percent, retry } = state;
  const isKnown = percent !== undefined;
  return (
    <View style={[styles.card, line]}>
      <View style={styles.head}>
        <Text accessibilityLiveRegion="polite" style={[styles.title, ink.accent]}>
          {title}
        </Text>
        {isKnown && <Text style={[styles.percent, ink.accent]}>{`${percent} %`}</Text>}
      </View>
      {(isKnown || !(retry || reduceMotion)) && (
        <DownloadBar
          label={title}
          percent={percent}
          color={colors.accent}
          style={[styles.bar, { backgroundColor: colors.panelSoft }]}
        />
      )}
      <Text style={[styles.hint, ink.muted]}>{hint}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: 16, paddingVertical: 14, gap: 8 },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 12 },
  title: { flex: 1, ...face('bold', 15) },
  percent: { ...face('bold', 15), fontVariant: ['tabular-nums'] },
  bar: { height: 7 },
  hint: face('regular', 13),
});
