import type { RunningActionInputs, SetRef } from '@/active-workout/running/actions/runningTypes';
import type { createSetActions } from '@/active-workout/running/actions/setActions';
import { roundAdditions } from '@/training-data/workout/rounds';
import { supersets } from '@/training-data/workout/supersets';

/** The way from one set, round or exercise to the next. */
export function createGoingOnActions(
  { workout, flow, screen: place, isPhone }: RunningActionInputs,
  {
    scrollTo,
    scrollToCard,
  }: Pick<ReturnType<typeof createSetActions>, 'scrollTo' | 'scrollToCard'>,
) {
  function leaveRest(focusedSetId: string | null) {
    workout().stopRest();
    place.set(now => ({ ...now, chainNext: null, focusedSetId }));
  }

  function goOn(entryId: string) {
    leaveRest(null);
    flow().advance(entryId);
    if (isPhone()) scrollToCard(entryId);
  }

  function nextSet(entryId: string) {
    leaveRest(place.get().focusedSetId);
    const { active, addSet } = workout();
    const entry = active?.exercises.find(({ id }) => id === entryId);
    const setId = entry?.sets.find(set => !set.completed_at)?.id ?? addSet(entryId);
    if (setId) focus({ exerciseId: entryId, setId });
  }

  function focus(set: SetRef) {
    flow().onTick(set.exerciseId);
    place.set(now => ({ ...now, focusedSetId: set.setId }));
    scrollTo(set);
  }

  /** One more set for every member; gives the first member's. */
  function addRound(group: number): SetRef | null {
    const { active, addSet } = workout();
    const superset = active && supersets(active).find(other => other.group === group);
    const [first] = superset?.members ?? [];
    if (!superset || !first) return null;
    const { round } = roundAdditions(superset.members);
    const [setId] = superset.members.map(member => addSet(member.id, round));
    flow().onTick(first.id);
    return setId ? { exerciseId: first.id, setId } : null;
  }

  function nextRound(group: number) {
    leaveRest(place.get().focusedSetId);
    const set = addRound(group);
    if (set) focus(set);
  }

  return { goOn, nextSet, addRound, nextRound };
}
