import { memo, useMemo, useState } from 'react';

import type { ExerciseView } from '@/records/workoutTypes';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { EntryCard } from '@/workout-ui/card/EntryCard';
import type { SampleActions } from '@/workout-ui/card/samples/useSampleWorkout';
import { propsComparator } from '@/workout-ui/propsComparator';

interface SampleCardProps {
  view: ExerciseView;
  actions: SampleActions;
}

/** An exercise card as a screen would use it: only a change of its own exercise reaches it. */
export const SampleCard = memo(function SampleCard({ view, actions }: SampleCardProps) {
  const [weightAsked, setWeightAsked] = useState<string | null>(null);
  const cardActions = useMemo(
    (): CardActions => ({
      tick: actions.toggle,
      updateSet: actions.update,
      removeSet: actions.remove,
      addSet: actions.add,
      setIntensity: () => undefined,
      askWeight: (_, setId) => setWeightAsked(setId),
      openSetMenu: () => undefined,
      editSet: () => undefined,
      endEdit: () => undefined,
      openMenu: () => undefined,
      openOneRm: () => undefined,
      openTechnique: () => undefined,
      toggleCard: () => undefined,
    }),
    [actions],
  );
  return (
    <EntryCard
      view={view}
      actions={cardActions}
      editable
      expanded
      collapsible
      ghost
      current={view.rows.some(row => row.active)}
      replaced={view.local.replaces}
      focusWeightSetId={weightAsked}
    />
  );
}, propsComparator('view'));
