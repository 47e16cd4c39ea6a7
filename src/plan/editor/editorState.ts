import type { EditedPlan } from '@/plan/editor/editedPlan';
import type { EditedWorkout } from '@/records/workoutTypes';

export interface EditorState {
  plan: EditedPlan;
  /** The very same record as `plan` while there is nothing to save. */
  saved: EditedPlan;
  /** The planned workout as it was loaded or last saved; none for a new one and for an own set. */
  held: EditedWorkout | null;
  /** Its exercises have just become an own set, which lies over the editor now. */
  isInSet: boolean;
  /** Stands under the top bar. */
  error: string;
  sheet: EditorSheet | null;
}

export type EditorSheet =
  | { type: 'targets' | 'intensity' | 'swap'; entryId: string }
  | { type: 'day' | 'past' };

export const openedEditor = (plan: EditedPlan, held: EditedWorkout | null = null): EditorState => ({
  plan,
  saved: plan,
  held,
  isInSet: false,
  error: '',
  sheet: null,
});

/** The day of a new plan that nobody has chosen is today, however long the editor stays open. */
export function onToday(state: EditorState, today: string): EditorState {
  const { plan, saved, held } = state;
  if (held?.scheduled_on || plan.day !== saved.day || plan.day === today) return state;
  const moved = { ...plan, day: today };
  return { ...state, plan: moved, saved: plan === saved ? moved : { ...saved, day: today } };
}

export const isChanged = ({ plan, saved }: EditorState): boolean => plan !== saved;
