import { LoadPanel } from '@/active-workout/load/LoadPanel';
import { loadItemFills, muscleLoads } from '@/active-workout/load/muscleLoads';
import { useWorkout } from '@/engine/useWorkout';
import { useStore } from '@/foundation/store/useStore';
import { useTheme } from '@/foundation/theme/useTheme';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';
import { useBodySex } from '@/session/useBodySex';

/** Which muscles the plan loads, and how hard. */
export function PlanMuscleLoad({ editor }: { editor: PlanEditor }) {
  const { colors } = useTheme();
  const sex = useBodySex();
  const exercises = useStore(editor.store, ({ plan }) => plan.exercises);
  const catalogById = useWorkout(store => store.catalogById);
  const items = exercises.map(entry => ({
    exercise: catalogById.get(entry.exercise_id),
    level: entry.intensity_level,
    sets: entry.sets.length,
  }));
  const loads = muscleLoads(items);
  if (loads.length === 0) return null;
  return (
    <LoadPanel
      variant="plan"
      label="Нагрузка по плану"
      emptyNote="Интенсивность не задана"
      maxRows={4}
      sex={sex}
      loads={loads}
      fills={loadItemFills(items, colors)}
    />
  );
}
