import type { ReactNode } from 'react';

import { WorkoutTextContext } from '@/foundation/settings/useA11y';

/** Inside it the text boost of the settings applies. */
export function WorkoutTextScope({ children }: { children: ReactNode }) {
  return <WorkoutTextContext.Provider value>{children}</WorkoutTextContext.Provider>;
}
