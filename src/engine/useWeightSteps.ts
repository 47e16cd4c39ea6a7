import { useEffect, useMemo } from 'react';

import { weightStepsStore } from '@/engine/weightStepsStore';
import { useStore } from '@/foundation/store/useStore';
import { useVandelorix } from '@/session/useVandelorix';

interface OwnWeightSteps {
  /** In kilograms; null without an own step. */
  stepOf: (exerciseId: string | null | undefined) => number | null;
  canEdit: boolean;
  /** Null removes the own step. */
  save: (exerciseId: string, kg: number | null) => void;
}

/** The selected diary's own weight steps. */
export function useWeightSteps(): OwnWeightSteps {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const canEdit = useVandelorix(session => session.canEdit);
  const steps = useStore(weightStepsStore.store, all =>
    diaryId ? all[diaryId]?.shown : undefined,
  );

  useEffect(() => {
    if (diaryId) void weightStepsStore.load(diaryId);
  }, [diaryId]);

  return useMemo(
    () => ({
      stepOf: exerciseId => (exerciseId ? (steps?.[exerciseId] ?? null) : null),
      canEdit,
      save(exerciseId, kg) {
        if (diaryId && canEdit) weightStepsStore.change(diaryId, exerciseId, kg);
      },
    }),
    [diaryId, canEdit, steps],
  );
}
