import { Row } from '@/foundation/ui/Row';
import { refreshApkUpdate } from '@/more/updates/apk/apkUpdateStore';
import type { UpdateCheck } from '@/more/updates/bundle/useUpdateCheck';

interface UpdateCheckRowProps extends Pick<UpdateCheck, 'state' | 'check'> {
  /** True when a newer app package is offered right below. */
  apkWaits: boolean;
}

export function UpdateCheckRow({ state, check, apkWaits }: UpdateCheckRowProps) {
  const hints = {
    idle: undefined,
    checking: 'Проверяю…',
    latest: apkWaits ? undefined : 'Установлена последняя',
    error: 'Нет связи',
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
