import { memo } from 'react';

import type { ExerciseView } from '@/records/workoutTypes';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { EntryCard } from '@/workout-ui/card/EntryCard';
import { sameProps } from '@/workout-ui/sameProps';
import type { CardSize } from '@/workout-ui/set/setTable';

interface EditedCardProps {
  view: ExerciseView;
  size?: CardSize;
  editable: boolean;
  actions: CardActions;
}

/** An exercise of a finished workout; only a change of its own reaches it. */
export const EditedCard = memo(function EditedCard(props: EditedCardProps) {
  return <EntryCard {...props} finished ghost />;
}, sameProps('view'));
