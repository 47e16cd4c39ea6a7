import { type ReactNode, useEffect, useState } from 'react';

import { createSettingsService } from '@/foundation/settings/appSettingsService';
import { AppSettingsContext } from '@/foundation/settings/useAppSettings';
import { disk } from '@/platform/disk';

export function AppSettingsProvider({ children }: { children: ReactNode }) {
  const [service] = useState(() => createSettingsService(disk));
  useEffect(() => void service.load(), [service]);
  return <AppSettingsContext.Provider value={service}>{children}</AppSettingsContext.Provider>;
}
