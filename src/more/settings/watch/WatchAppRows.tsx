import { useWorkout } from '@/engine/useWorkout';
import { connection, wear } from '@/engine/watch/wearStore';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { TransferCard } from '@/more/settings/watch/TransferCard';
import { useWatchApp } from '@/more/settings/watch/useWatchApp';
import { watchAppView } from '@/more/settings/watch/watchApp';

/** Sends a newer version of the watch app to the watch. */
export function WatchAppRows({ now }: { now: number }) {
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
