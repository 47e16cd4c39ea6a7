import { useEffect } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { isChanged } from '@/plan/editor/editorState';
import { unsavedPlans } from '@/plan/editor/saving/unsavedPlansStore';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';

interface EditedRecord {
  id: string | null;
  version?: number | null;
}

const PAUSE_MS = 500;

/**
 * Keeps what isn't saved yet on the phone: the system may close the app at any time. It comes back
 * when the same editor opens again, and is forgotten as soon as the user leaves by himself.
 */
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
    if (!diaryId) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    function write(diary: string) {
      const state = store.get();
      if (isChanged(state)) void unsavedPlans.write(diary, { id, version, plan: state.plan });
      else void unsavedPlans.remove(diary);
    }
    const stop = store.subscribe(() => {
      clearTimeout(timer);
      timer = setTimeout(write, PAUSE_MS, diaryId);
    });
    return () => {
      clearTimeout(timer);
      stop();
      void unsavedPlans.remove(diaryId);
    };
  }, [store, diaryId, id, version]);
}
