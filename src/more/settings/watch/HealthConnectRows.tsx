import { useEffect, useState } from 'react';

import { connection, wear } from '@/engine/watch/wearStore';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { onForeground } from '@/platform/appState';
import { showDialog } from '@/platform/dialog';
import { androidApiLevel, openAndroidSettings, openAppSettings } from '@/platform/links';

const FIRST_ANDROID = 34;
const HEALTH_SETTINGS = 'android.health.connect.action.HEALTH_HOME_SETTINGS';

export const HAS_HEALTH_CONNECT = (androidApiLevel ?? 0) >= FIRST_ANDROID;

/** The phone's own store of health data, where Android has one. */
export function HealthConnectRows() {
  const [hasAccess, setAccess] = useState(false);
  useEffect(() => {
    // Without an answer it counts as not allowed.
    const look = () => void wear?.healthEnabled().then(setAccess, () => undefined);
    look();
    // It may have been changed in the phone's settings.
    return onForeground(look);
  }, []);

  async function askForAccess() {
    try {
      await wear?.healthAccess();
      setAccess((await wear?.healthEnabled()) ?? false);
    } catch {
      showDialog({ title: 'Проверьте разрешения Health Connect', buttons: [{ text: 'OK' }] });
    }
  }

  const ask = () =>
    showDialog({
      title: 'Health Connect',
      message:
        'После завершения тренировки Vandelorix сможет записывать время, измерения пульса и оценку калорий. Предоставьте доступ только к нужным данным.',
      buttons: [
        { text: 'Закрыть', style: 'cancel' },
        { text: 'Настройки', onPress: () => void openHealthSettings() },
        { text: 'Доступ', onPress: () => void askForAccess() },
      ],
    });

  return (
    <>
      <GroupTitle>Здоровье</GroupTitle>
      <Group>
        <Row
          title="Health Connect"
          hint={connection.health || 'Запись тренировок с часов'}
          value={hasAccess ? 'Вкл.' : 'Выкл.'}
          onPress={ask}
        />
      </Group>
    </>
  );
}

const openHealthSettings = () =>
  openAndroidSettings(HEALTH_SETTINGS)
    .catch(openAppSettings)
    .catch(() => {}); // Some phones have neither page.
