import { memo, useMemo } from 'react';

import type { DraftActions } from '@/active-workout/edit/useWorkoutDraft';
import type { IntensityLevel, SetRecord } from '@/records/workoutRecords';
import type { ExerciseView } from '@/records/workoutTypes';
import { ExerciseCard } from '@/workout-ui/card/ExerciseCard';
import { sameProps } from '@/workout-ui/sameProps';

export interface EditMenus {
  openSet: (entryId: string, setId: string) => void;
  openExercise: (entryId: string) => void;
}

interface EditedCardProps {
  view: ExerciseView;
  /** It has the wide pane to itself. */
  wide?: boolean;
  editable: boolean;
  actions: DraftActions;
  menus: EditMenus;
}

/** An exercise of a finished workout; only a change of its own reaches it. */
export const EditedCard = memo(function EditedCard({
  view,
  wide = false,
  editable,
  actions,
  menus,
}: EditedCardProps) {
  const { id } = view.local;
  const calls = useMemo(
    () => ({
      onUpdateSet: (setId: string, patch: Partial<SetRecord>) =>
        actions.updateSet(id, setId, patch),
      onToggleSet: (setId: string) => actions.toggleSet(id, setId),
      onAddSet: () => actions.addSet(id),
      onRemoveSet: (setId: string) => actions.removeSet(id, setId),
      onIntensity: (level: IntensityLevel | null) => actions.setIntensity(id, level),
      onSetMenu: (setId: string) => menus.openSet(id, setId),
      onMenu: () => menus.openExercise(id),
    }),
    [actions, menus, id],
  );
  return (
    <ExerciseCard
      finished
      ghost
      size={wide ? 'foldLandscape' : 'phone'}
      view={view}
      editable={editable}
      {...calls}
    />
  );
}, sameProps('view'));
