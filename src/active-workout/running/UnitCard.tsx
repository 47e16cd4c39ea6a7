import { type ComponentProps, memo } from 'react';

import { CardPlace } from '@/active-workout/running/CardPlace';
import type { CardScroll } from '@/active-workout/running/cardScrollService';
import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { isStrength } from '@/engine/cardTexts';
import { restTiming } from '@/engine/restWindow';
import type { ExerciseView, SupersetGroup, WorkoutUnit } from '@/engine/workoutTypes';
import { ExerciseCard } from '@/workout-ui/ExerciseCard';
import { SupersetCard } from '@/workout-ui/SupersetCard';

interface UnitCardProps {
  unit: WorkoutUnit;
  running: RunningWorkout;
}

/** The card of an exercise or of a superset. On a phone it folds. */
export function UnitCard({ unit, running }: UnitCardProps) {
  if (unit.kind === 'superset') return <GroupCard superset={unit.superset} running={running} />;
  const view = running.views.find(({ local }) => local.id === unit.exercise.id);
  return view ? <SingleCard view={view} running={running} /> : null;
}

/** Most cards stay as they are when the screen is drawn again. */
const PlacedExercise = memo(function PlacedExercise({
  scroll,
  ...card
}: ComponentProps<typeof ExerciseCard> & { scroll: CardScroll }) {
  return (
    <CardPlace cardId={card.view.local.id} scroll={scroll}>
      <ExerciseCard {...card} />
    </CardPlace>
  );
});

function SingleCard({ view, running }: { view: ExerciseView; running: RunningWorkout }) {
  const { actions, flow, here, canEdit, canDrag, wide, reorder, hints } = running;
  const { id } = view.local;
  const calls = actions.cardCalls(id);
  const current = id === flow.currentId;
  return (
    <PlacedExercise
      {...calls}
      scroll={running.scroll}
      view={view}
      size={wide ? 'foldLandscape' : 'phone'}
      current={current}
      editable={canEdit}
      expanded={wide || flow.isOpen(id)}
      ghost
      levelByCoach={running.assigned}
      replaced={actions.replacedName(id)}
      lift={canDrag ? reorder.lift(id) : null}
      editingSetId={ownSet(here.editingSetId, view)}
      focusWeightSetId={ownSet(here.weightSetId, view)}
      hint={id === hints.cardId ? hints.sets : undefined}
      onOneRm={isStrength(view) ? calls.onOneRm : undefined}
      onTechnique={view.exercise ? calls.onTechnique : undefined}
      onNeedWeight={canEdit ? calls.onNeedWeight : undefined}
      onToggleExpanded={wide ? undefined : calls.onToggleExpanded}
    />
  );
}

function GroupCard({ superset, running }: { superset: SupersetGroup; running: RunningWorkout }) {
  const { actions, flow, here, canEdit, canDrag, wide, reorder } = running;
  const cardId = superset.members[0]?.id ?? '';
  const views = running.views.filter(view => superset.members.includes(view.local));
  const calls = actions.supersetCalls(cardId, superset.group);
  const { onNeedWeight, ...memberCalls } = actions.memberCalls;
  return (
    <CardPlace cardId={cardId} scroll={running.scroll}>
      <SupersetCard
        {...memberCalls}
        {...calls}
        superset={superset}
        views={views}
        size={wide ? 'foldLandscape' : 'phone'}
        current={cardId === flow.currentCard}
        editable={canEdit}
        expanded={wide || flow.isOpen(cardId)}
        restWindow={restTiming(views, running.fixedRest)}
        lift={canDrag ? reorder.lift : undefined}
        replacedOf={actions.replacedName}
        editingSetId={ownSet(here.editingSetId, ...views)}
        focusWeightSetId={ownSet(here.weightSetId, ...views)}
        onNeedWeight={canEdit ? onNeedWeight : undefined}
        onToggleExpanded={wide ? undefined : calls.onToggleExpanded}
      />
    </CardPlace>
  );
}

/** A set of another card is none of this one's business: it would only be drawn again. */
function ownSet(setId: string | null, ...views: ExerciseView[]): string | null {
  const isOwn = views.some(view => view.rows.some(row => row.set.id === setId));
  return isOwn ? setId : null;
}
