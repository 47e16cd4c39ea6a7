import { useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { useVandelorix } from '@/session/useVandelorix';

/** The diary in which the screen was opened, also when another one gets selected meanwhile. */
export function useOpenedDiary() {
  const selected = useVandelorix(session => session.selectedProfile?.id ?? null);
  const canEdit = useWorkout(store => store.canEdit);
  const [diary, keep] = useState({ id: selected, canEdit });
  const isSame = diary.id === null || diary.id === selected;
  if (isSame && (diary.id !== selected || diary.canEdit !== canEdit)) {
    keep({ id: selected, canEdit });
  }
  return { ...diary, isHere: isSame };
}
