import {
  listExerciseSettingsProfilesProfileIdExerciseSettingsGet,
  putExerciseSettingsProfilesProfileIdExerciseSettingsExerciseIdPut,
} from '@/api/operations';
import { mergeSteps, readStoredSteps, type WeightSteps } from '@/engine/weightSteps';
import { weightText } from '@/foundation/language/units';
import { createDiaryStore } from '@/foundation/store/diaryStore';

/** Each diary's own weight steps. A change belongs to its exercise; null removes the step. */
export const weightStepsStore = createDiaryStore<WeightSteps, number | null>({
  key: 'vandelorix.exercise-steps.v1.',
  empty: {},
  apply: (steps, kg, exerciseId) => mergeSteps(steps, { [exerciseId]: kg }),
  async fetch(diaryId) {
    const { items } = await listExerciseSettingsProfilesProfileIdExerciseSettingsGet(diaryId);
    return mergeSteps(
      {},
      Object.fromEntries(items.map(item => [item.exercise_id, item.weight_step_kg ?? null])),
    );
  },
  async send(diaryId, weight_step_kg, exerciseId) {
    const saved = await putExerciseSettingsProfilesProfileIdExerciseSettingsExerciseIdPut(
      diaryId,
      exerciseId,
      { weight_step_kg },
    );
    return steps => mergeSteps(steps, { [exerciseId]: saved.weight_step_kg ?? null });
  },
  told: kg => `Шаг веса${kg === null ? '' : `: ${weightText(kg)}`}`,
  read(stored) {
    const record = readStoredSteps(stored);
    return record && { known: record.steps, pending: record.pending };
  },
  write: ({ shown, pending }) => ({ steps: shown, pending }),
});
