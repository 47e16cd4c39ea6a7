import { useContext, useState } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { createStore, type Store } from '@/foundation/store/store';
import type { ToastHandle } from '@/foundation/toast/useToast';
import { createEditorActions, type EditorActions } from '@/plan/editor/editorActions';
import type { EditorState } from '@/plan/editor/editorState';
import type { WorkoutStore } from '@/records/workoutTypes';

/** One open editor. It stays the same; screens select from its store what they draw. */
export interface PlanEditor {
  store: Store<EditorState>;
  /** Opens it again, after the browser was reloaded on a page above it. */
  address: string;
  actions: EditorActions;
  /** The diary's workouts, read only when something is done. */
  workouts: Pick<Store<WorkoutStore>, 'get'>;
}

export function usePlanEditor(
  opened: () => EditorState,
  address: string,
  { show }: ToastHandle,
): PlanEditor {
  const workouts = useContext(WorkoutContext);
  if (!workouts) throw new Error('usePlanEditor must be used inside WorkoutProvider');
  const [editor] = useState(() => {
    const store = createStore(opened());
    const actions = createEditorActions(store, workouts, putBack =>
      show({ message: 'Упражнение убрано', actionLabel: 'Вернуть', onAction: putBack }),
    );
    return { store, address, workouts, actions };
  });
  return editor;
}
