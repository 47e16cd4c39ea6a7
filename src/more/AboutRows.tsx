import { useState } from 'react';

import { restNotificationNative } from '@/engine/rest/restNotificationService';
import { NOT_DONE } from '@/foundation/store/failures';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { LicensesSheet } from '@/more/LicensesSheet';
import { rowDividers } from '@/more/rowDividers';
import { ApkUpdateRow } from '@/more/updates/apk/ApkUpdateRow';
import { refreshApkUpdate } from '@/more/updates/apk/apkUpdateStore';
import { useApkUpdateFlags } from '@/more/updates/apk/useApkUpdate';
import { usePendingUpdate } from '@/more/updates/bundle/usePendingUpdate';
import { useUpdateCheck } from '@/more/updates/bundle/useUpdateCheck';
import { DEV_SCREENS } from '@/platform/build';
import { updates } from '@/platform/updates';

const TEST_HINT = 'Только в тестовой сборке';

export function AboutRows() {
  const [licensesOpen, setLicensesOpen] = useState(false);
  const { pending, restart } = usePendingUpdate();
  const { row: apkWaits } = useApkUpdateFlags();
  const canCheck = updates.enabled && !pending;
  const divider = rowDividers([
    ['check', canCheck],
    ['apk', apkWaits],
    ['restart', pending],
    ['dev', DEV_SCREENS],
    ['licenses', true],
  ]);
  return (
    <>
      <GroupTitle>О приложении</GroupTitle>
      <Group>
        {canCheck && <UpdateCheckRow apkWaits={apkWaits} />}
        <ApkUpdateRow divider={divider.apk} />
        {pending && (
          <Row
            title="Обновить приложение"
            hint="Скачано, включится после перезапуска. Данные сохранятся."
            divider={divider.restart}
            onPress={restart}
          />
        )}
        {DEV_SCREENS && (
          <Row
            title="Проверка обновления APK"
            hint={TEST_HINT}
            divider={divider.dev}
            href="/dev-apk-update"
          />
        )}
        {DEV_SCREENS && restNotificationNative && (
          <Row
            title="Проба уведомления отдыха"
            hint={TEST_HINT}
            divider
            href="/dev-rest-notification"
          />
        )}
        <Row title="Лицензии" divider={divider.licenses} onPress={() => setLicensesOpen(true)} />
      </Group>
      <LicensesSheet visible={licensesOpen} onClose={() => setLicensesOpen(false)} />
    </>
  );
}

/** `apkWaits`: a newer app package is offered right below. */
function UpdateCheckRow({ apkWaits }: { apkWaits: boolean }) {
  const { state, check, offline } = useUpdateCheck();
  const hints = {
    idle: undefined,
    checking: 'Проверяю…',
    latest: apkWaits ? undefined : 'Установлена последняя',
    error: offline ? 'Нет связи' : NOT_DONE,
  };
  const checkAll = () => {
    void check();
    void refreshApkUpdate();
  };
  return (
    <Row
      title="Проверить обновления"
      hint={hints[state]}
      onPress={state === 'checking' ? undefined : checkAll}
    />
  );
}
