import { useWorkout } from '@/engine/useWorkout';
import { connection } from '@/engine/watch/wearStore';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Toggle } from '@/foundation/ui/Toggle';
import { useNow } from '@/foundation/ui/useWorkoutStyles';
import { MorePage } from '@/more/MorePage';
import { HealthConnectRows } from '@/more/settings/watch/HealthConnectRows';
import { isInTouch } from '@/more/settings/watch/watchApp';
import { WatchAppRows } from '@/more/settings/watch/WatchAppRows';

export function WatchSettings() {
  // Compared with the time again and again, because nothing tells when the connection ends.
  const now = useNow();
  const connected = isInTouch(connection, now);
  return (
    <MorePage title="Часы">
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
      <HealthConnectRows />
      <WatchAppRows now={now} />
    </MorePage>
  );
}

const compatibility = () => (connection.compatible ? 'Версии совместимы' : 'Обновите приложение');

function RestTimerRow() {
  const isOn = useWorkout(store => store.restTimerEnabled);
  const setOn = useWorkout(store => store.setRestTimerEnabled);
  return (
    <Row
      divider
      title="Таймер отдыха"
      right={<Toggle label="Таймер отдыха" value={isOn} onChange={setOn} />}
    />
  );
}
