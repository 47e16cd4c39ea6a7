import {
  deleteOneRmProfilesProfileIdOneRmsExerciseIdOneRmIdDelete,
  setOneRmProfilesProfileIdOneRmsPost,
} from '@/api/operations';
import { useWorkout } from '@/engine/useWorkout';
import { unitSystem } from '@/foundation/language/units';
import type { NewOneRm } from '@/records/operationTypes';
import type { OneRmEntry } from '@/records/workoutRecords';
import { accessErrorMessage } from '@/session/accessErrors';
import { useVandelorix } from '@/session/useVandelorix';
import { forgetOneRmHistory } from '@/training-data/oneRmHistoryStore';
import { deviceTimeZone } from '@/training-data/weekStreak';
import {
  canDeleteOneRm,
  checkManualOneRm,
  type OneRmFieldName,
  type ManualOneRmInput,
} from '@/workout-ui/one-rep-max/manualOneRm';

const EDITORS_ONLY = '1ПМ вводят владелец дневника и тренер.';

interface Refusal {
  ok: false;
  error: string;
  /** Only when a typed value was refused. */
  field?: OneRmFieldName;
}

export type ManualOneRmOutcome = { ok: true; entry: OneRmEntry } | Refusal;

/** One-rep maxima that the user enters by hand. The operations never reject. */
export function useManualOneRm() {
  const profileId = useVandelorix(session => session.selectedProfile?.id);
  const canEdit = useVandelorix(session => session.canEdit);
  const refreshHistory = useWorkout(store => store.refreshHistory);

  async function change<T>(
    exerciseId: string,
    fallback: string,
    send: (profileId: string) => Promise<T>,
  ): Promise<{ ok: true; entry: T } | Refusal> {
    if (!profileId || !canEdit) return { ok: false, error: EDITORS_ONLY };
    let entry: T;
    try {
      entry = await send(profileId);
    } catch (failure) {
      return { ok: false, error: accessErrorMessage(failure, fallback, EDITORS_ONLY) };
    }
    try {
      await forgetOneRmHistory(profileId, exerciseId);
      await refreshHistory();
    } catch {
      // The server has the change; the screen shows it after the next load.
    }
    return { ok: true, entry };
  }

  const store = (entry: NewOneRm, fallback: string): Promise<ManualOneRmOutcome> =>
    change(entry.exercise_id, fallback, id => setOneRmProfilesProfileIdOneRmsPost(id, entry));

  async function add(input: ManualOneRmInput): Promise<ManualOneRmOutcome> {
    if (!profileId || !canEdit) return { ok: false, error: EDITORS_ONLY };
    const check = checkManualOneRm(input, unitSystem());
    if (!check.ok) return check;
    const { payload } = check;
    // The day that was chosen is one of this phone.
    const zone = payload.recorded_at && { time_zone: deviceTimeZone() };
    return store({ ...payload, ...zone }, 'Не удалось сохранить 1ПМ. Попробуйте ещё раз.');
  }

  async function remove(entry: OneRmEntry): Promise<{ ok: true } | Refusal> {
    if (!profileId || !canEdit) return { ok: false, error: EDITORS_ONLY };
    const { exercise_id: exerciseId } = entry;
    if (!canDeleteOneRm(entry) || !exerciseId) {
      return { ok: false, error: '1ПМ из тренировки удаляется вместе с ней.' };
    }
    return change(exerciseId, 'Не удалось удалить 1ПМ. Попробуйте ещё раз.', id =>
      deleteOneRmProfilesProfileIdOneRmsExerciseIdOneRmIdDelete(id, exerciseId, entry.id),
    );
  }

  function restore(entry: OneRmEntry): Promise<ManualOneRmOutcome> {
    const { exercise_id = '', one_rm_kg, recorded_at } = entry;
    const fallback = 'Не удалось вернуть запись. Попробуйте ещё раз.';
    return store({ exercise_id, one_rm_kg, recorded_at }, fallback);
  }

  return { canEdit, add, remove, restore };
}
