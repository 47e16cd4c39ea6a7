import { CardPlace } from '@/active-workout/running/CardPlace';
import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import type { ExerciseView, SupersetGroup, WorkoutUnit } from '@/records/workoutTypes';
import { isStrength } from '@/training-data/workout/cardTexts';
import { restTiming } from '@/training-data/workout/restWindow';
import { unitMembers } from '@/training-data/workout/supersets';
import { ExerciseCard } from '@/workout-ui/card/ExerciseCard';
import { SupersetCard } from '@/workout-ui/card/SupersetCard';

interface UnitCardProps {
  unit: WorkoutUnit;
  running: RunningWorkout;
}

/** The card of an exercise or of a superset. On a phone it folds. */
export function UnitCard({ unit, running }: UnitCardProps) {
  return (
    <CardPlace cardId={unitMembers(unit)[0]?.id ?? ''} scroll={running.scroll}>
      {unit.kind === 'superset' ? (
        <GroupCard superset={unit.superset} running={running} />
      ) : (
        <SingleCard id={unit.exercise.id} running={running} />
      )}
    </CardPlace>
  );
}

function SingleCard({ id, running }: { id: string; running: RunningWorkout }) {
  const { views, actions, flow, here, canEdit, canDrag, wide, reorder, hints } = running;
  const view = views.find(({ local }) => local.id === id);
  if (!view) return null;
  const calls = actions.cardCalls(id);
  const current = id === flow.currentId;
  return (
    <ExerciseCard
      {...calls}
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
  );
}

/** A set of another card is none of this one's business: it would only be drawn again. */
function ownSet(setId: string | null, ...views: ExerciseView[]): string | null {
  const isOwn = views.some(view => view.rows.some(row => row.set.id === setId));
  return isOwn ? setId : null;
}
