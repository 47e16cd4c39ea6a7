import { useEffect } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { keepUnsaved } from '@/foundation/store/keepUnsaved';
import { isChanged } from '@/plan/editor/editorState';
import { unsavedPlans } from '@/plan/editor/saving/unsavedPlansStore';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';

interface EditedRecord {
  id: string | null;
  version?: number | null;
}

/** What the system has closed with the app comes back when the same editor opens again. */
export function useUnsavedPlan(
  { store, actions }: PlanEditor,
  diaryId: string | null,
  { id, version = null }: EditedRecord,
  restores = true,
) {
  const ready = useWorkout(workouts => workouts.ready);

  useEffect(() => {
    if (!diaryId || !ready || !restores) return;
    void unsavedPlans.read(diaryId).then(kept => {
      const state = store.get();
      if (isChanged(state) || kept?.id !== id || kept.version !== version) return;
      // A new plan isn't for a day that has gone by meanwhile.
      const isPast = !id && kept.plan.day < state.plan.day;
      actions.replace(isPast ? { ...kept.plan, day: state.plan.day } : kept.plan);
    });
  }, [store, actions, diaryId, id, version, ready, restores]);

  useEffect(() => {
    if (!diaryId) return undefined;
    const forget = () => void unsavedPlans.remove(diaryId);
    const write = () => {
      const state = store.get();
      if (isChanged(state)) void unsavedPlans.write(diaryId, { id, version, plan: state.plan });
      else forget();
    };
    return keepUnsaved(store, write, forget);
  }, [store, diaryId, id, version]);
}
