import { type ReactNode, useSyncExternalStore } from 'react';

import { Notice } from '@/foundation/ui/Notice';
import { continueHere, diaryTabStatus, onDiaryPlace } from '@/platform/tabLock';

/** Only one browser tab works with the diary; the others offer to take it over. */
export function OneBrowserTab({ children }: { children: ReactNode }) {
  const place = useSyncExternalStore(onDiaryPlace, diaryTabStatus, diaryTabStatus);
  if (place === 'here') return children;
  if (place === 'asking') return null;
  return (
    <Notice
      title="Дневник открыт в другой вкладке"
      text="Так записи не перепутаются. Здесь всё продолжится с того же места."
      action="Продолжить здесь"
      onAction={continueHere}
    />
  );
}
