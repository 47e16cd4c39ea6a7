import type { SetRecord } from '@/records/workoutRecords';
import type { LocalWorkoutExercise, RestWindow, RoundSlot } from '@/records/workoutTypes';
import {
  supersetOf,
  supersets,
  unitMembers,
  workoutUnits,
  type WithExercises,
} from '@/training-data/workout/supersets';

/** The round of each set. Rounds always rise, so a member never has two sets in one of them. */
export function roundNumbers(entry: Pick<LocalWorkoutExercise, 'sets'>): number[] {
  let last = 0;
  return entry.sets.map(set => {
    last = set.round != null && set.round > last ? set.round : last + 1;
    return last;
  });
}

export function roundKeys(members: LocalWorkoutExercise[]): number[] {
  return [...new Set(members.flatMap(roundNumbers))].sort((a, b) => a - b);
}

/** A round may lack a member that has fewer sets. */
export function rounds(members: LocalWorkoutExercise[]): RoundSlot[][] {
  return roundKeys(members).map((key, index) =>
    members.flatMap((exercise, order) => {
      const set = exercise.sets[roundNumbers(exercise).indexOf(key)];
      return set ? { exercise, set, round: index + 1, key, order } : [];
    }),
  );
}

export function nextSlot(members: LocalWorkoutExercise[]): RoundSlot | null {
  return (
    rounds(members)
      .flat()
      .find(slot => !slot.set.completed_at) ?? null
  );
}

export function completesRound(
  members: LocalWorkoutExercise[],
  entryId: string,
  setId: string,
): boolean {
  const ticked = (slot: RoundSlot) => slot.exercise.id === entryId && slot.set.id === setId;
  const round = rounds(members).find(slots => slots.some(ticked)) ?? [];
  return round.every(slot => ticked(slot) || Boolean(slot.set.completed_at));
}

export function doneRounds(members: LocalWorkoutExercise[]): number {
  return rounds(members).filter(slots => slots.every(slot => slot.set.completed_at)).length;
}

/** One more round: a set for each member. */
export function roundAdditions(members: LocalWorkoutExercise[]) {
  return {
    adds: members.map(entry => ({ exerciseId: entry.id, count: 1 })),
    first: members[0]?.id ?? null,
    round: (roundKeys(members).at(-1) ?? 0) + 1,
  };
}

/** The first open set in workout order; a superset gives its next one. */
export function firstOpenSlot(
  workout: WithExercises,
): { exercise: LocalWorkoutExercise; set: SetRecord } | null {
  for (const unit of workoutUnits(workout)) {
    const slot = nextSlot(unitMembers(unit));
    if (slot) return { exercise: slot.exercise, set: slot.set };
  }
  return null;
}

/** In a superset the member whose turn it is. */
export function focusExerciseId(workout: WithExercises, entryId: string): string {
  const superset = supersetOf(workout, entryId);
  return (superset && nextSlot(superset.members)?.exercise.id) ?? entryId;
}

/** "none" ends a running rest: the next member follows at once. */
export function restAfterTick(
  workout: WithExercises,
  entryId: string,
  setId: string,
  timed = false,
): 'start' | 'none' | 'keep' {
  const superset = supersetOf(workout, entryId);
  if (superset) return completesRound(superset.members, entryId, setId) ? 'start' : 'none';
  return timed ? 'keep' : 'start';
}

export function roundRestWindow(window: RestWindow, restS: number | null | undefined): RestWindow {
  return restS == null ? window : { lo: Math.min(window.lo, restS), hi: restS };
}

/** The round to send with each set, by set id. */
export function payloadRounds(workout: WithExercises): Map<string, number | null> {
  const members = new Set(supersets(workout).flatMap(superset => superset.members));
  const sent = new Map<string, number | null>();
  for (const entry of workout.exercises) {
    const numbers = members.has(entry) ? roundNumbers(entry) : [];
    entry.sets.forEach((set, index) => sent.set(set.id, numbers[index] ?? null));
  }
  return sent;
}
