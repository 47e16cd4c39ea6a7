import { newId } from '@/foundation/store/newId';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';

/** A template on its way to the plan editor. */
export interface SetDraft {
  title: string;
  sourceTemplateId: string;
  coachNote: string | null;
  exercises: LocalWorkoutExercise[];
}

let kept: { id: string; draft: SetDraft } | null = null;

/** Only the newest draft is kept. */
export function putSetDraft(draft: SetDraft): string {
  const id = newId();
  kept = { id, draft };
  return id;
}

/** Gives a draft once. React may run an initial state twice: take it in an effect or keep the answer. */
export function takeSetDraft(id: string | null): SetDraft | null {
  if (!id || kept?.id !== id) return null;
  const { draft } = kept;
  kept = null;
  return draft;
}
