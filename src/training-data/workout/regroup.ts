import type { LocalWorkoutExercise, WorkoutUnit } from '@/records/workoutTypes';
import { roundKeys } from '@/training-data/workout/rounds';
import {
  highestGroup,
  MAX_SUPERSET,
  newGroupId,
  normalizeSupersets,
  outOfSuperset,
  withEntriesUngrouped,
  supersetOf,
  supersetRestS,
  supersets,
  unitIndexOf,
  unitMembers,
  workoutUnits,
  type WithExercises,
} from '@/training-data/workout/supersets';

type Entry = LocalWorkoutExercise;

/** Entries that may join the entry's superset, or form one with it. */
export function joinCandidates(workout: WithExercises, entryId: string): Entry[] {
  const superset = supersetOf(workout, entryId);
  const full = superset !== null && superset.members.length >= MAX_SUPERSET;
  if (full || !workout.exercises.some(entry => entry.id === entryId)) return [];
  const taken = new Set(supersets(workout).flatMap(group => group.members));
  return workout.exercises.filter(entry => entry.id !== entryId && !taken.has(entry));
}

export function canDropJoin(workout: WithExercises, draggedId: string, targetId: string): boolean {
  return joinCandidates(workout, targetId).some(entry => entry.id === draggedId);
}

/** The given workout when the entry can't join. */
export function joinSuperset<W extends WithExercises>(
  workout: W,
  targetId: string,
  joiningId: string,
  memberIndex?: number | null,
): W {
  const normal = normalizeSupersets(workout);
  const joining = joinCandidates(normal, targetId).find(entry => entry.id === joiningId);
  const target = normal.exercises.find(entry => entry.id === targetId);
  if (!joining || !target) return workout;

  const superset = supersetOf(normal, targetId);
  const members = superset?.members ?? [target];
  const group = superset?.group ?? newGroupId(normal);
  const joined = superset
    ? inRoundsOf(members, { ...joining, superset_group: group }, supersetRestS(normal, targetId))
    : { ...joining, superset_group: group };

  const place = Math.min(Math.max(memberIndex ?? members.length, 0), members.length);
  const next = members[place];
  const exercises = normal.exercises.flatMap(entry => {
    if (entry === joining) return [];
    const member = entry === target && !superset ? { ...entry, superset_group: group } : entry;
    if (entry === next) return [joined, member];
    return !next && entry === members.at(-1) ? [member, joined] : [member];
  });
  return { ...normal, exercises: withPositions(exercises) };
}

function inRoundsOf(members: Entry[], joining: Entry, restS: number | null): Entry {
  const keys = roundKeys(members);
  const last = keys.at(-1) ?? 0;
  return {
    ...joining,
    ...(restS !== null && { superset_rest_s: restS }),
    sets: joining.sets.map((set, index) => ({
      ...set,
      round: keys[index] ?? last + index - keys.length + 1,
    })),
  };
}

export function undoJoin<W extends WithExercises>(
  workout: W,
  previous: WithExercises,
  entryIdA: string,
  entryIdB: string,
): W {
  return undoRegroup(workout, previous, [entryIdA, entryIdB]);
}

/** Gives the entries back their groups, rests and rounds, and everything its earlier order. */
export function undoRegroup<W extends WithExercises>(
  workout: W,
  previous: WithExercises,
  entryIds: string[],
): W {
  const before = new Map(previous.exercises.map((entry, index) => [entry.id, { entry, index }]));
  const place = (entry: Entry) => before.get(entry.id)?.index ?? before.size;
  const exercises = workout.exercises
    .map(entry => {
      const earlier = before.get(entry.id)?.entry;
      return earlier && entryIds.includes(entry.id) ? regroupedAs(entry, earlier) : entry;
    })
    .sort((a, b) => place(a) - place(b));
  return normalizeSupersets({ ...workout, exercises: withPositions(exercises) });
}

function regroupedAs(entry: Entry, earlier: Entry): Entry {
  const { superset_rest_s: _rest, ...rest } = entry;
  const rounds = new Map(earlier.sets.map(set => [set.id, set]));
  return {
    ...rest,
    superset_group: earlier.superset_group ?? null,
    ...('superset_rest_s' in earlier && { superset_rest_s: earlier.superset_rest_s }),
    sets: entry.sets.map(set => {
      const was = rounds.get(set.id);
      return was && was.round !== set.round ? { ...set, round: was.round } : set;
    }),
  };
}

export function splitSuperset<W extends WithExercises>(workout: W, group: number): W {
  return withEntriesUngrouped(workout, entry => entry.superset_group === group);
}

export function leaveSuperset<W extends WithExercises>(workout: W, entryId: string): W {
  return normalizeSupersets(withEntriesUngrouped(workout, entry => entry.id === entryId));
}

/** Takes the entry out, behind its former superset, then moves it to the unit index. */
export function pullOutOfSuperset<W extends WithExercises>(
  workout: W,
  entryId: string,
  unitIndex: number,
): W {
  const members = supersetOf(workout, entryId)?.members;
  const pulled = members?.find(entry => entry.id === entryId);
  if (!members || !pulled) return workout;
  const last = members.filter(entry => entry !== pulled).at(-1);
  const exercises = workout.exercises.flatMap(entry => {
    if (entry === pulled) return [];
    return entry === last ? [entry, outOfSuperset(pulled)] : [entry];
  });
  const apart = normalizeSupersets({ ...workout, exercises: withPositions(exercises) });
  return moveUnitTo(apart, entryId, unitIndex);
}

export function moveToSuperset<W extends WithExercises>(
  workout: W,
  entryId: string,
  targetId: string,
  memberIndex?: number | null,
): W {
  if (!canMoveToSuperset(workout, entryId, targetId)) return workout;
  return joinSuperset(pullOutOfSuperset(workout, entryId, 0), targetId, entryId, memberIndex);
}

export function canMoveToSuperset(
  workout: WithExercises,
  entryId: string,
  targetId: string,
): boolean {
  const members = supersetOf(workout, entryId)?.members;
  if (!members || members.some(entry => entry.id === targetId)) return false;
  return canDropJoin(pullOutOfSuperset(workout, entryId, 0), entryId, targetId);
}

export function moveUnit<W extends WithExercises>(workout: W, entryId: string, step: number): W {
  const units = workoutUnits(workout);
  const index = unitIndexOf(units, entryId);
  const unit = units[index];
  const other = units[index + step];
  if (!unit || !other || step === 0) return workout;
  units[index] = other;
  units[index + step] = unit;
  return inUnitOrder(workout, units);
}

export function moveUnitTo<W extends WithExercises>(
  workout: W,
  entryId: string,
  unitIndex: number,
): W {
  const units = workoutUnits(workout);
  const index = unitIndexOf(units, entryId);
  const unit = units[index];
  if (!unit || !units[unitIndex] || unitIndex === index) return workout;
  units.splice(index, 1);
  units.splice(unitIndex, 0, unit);
  return inUnitOrder(workout, units);
}

/** Lays each superset's members side by side. */
function inUnitOrder<W extends WithExercises>(workout: W, units: WorkoutUnit[]): W {
  return { ...workout, exercises: withPositions(units.flatMap(unitMembers)) };
}

export function moveInSuperset<W extends WithExercises>(
  workout: W,
  entryId: string,
  memberIndex: number,
): W {
  const members = supersetOf(workout, entryId)?.members ?? [];
  const index = members.findIndex(entry => entry.id === entryId);
  const moved = members[index];
  if (!moved || !members[memberIndex] || memberIndex === index) return workout;
  const order = members.filter(entry => entry !== moved);
  order.splice(memberIndex, 0, moved);
  return withMembersIn(workout, members, order);
}

export function swapInSuperset<W extends WithExercises>(
  workout: W,
  group: number,
  i = 0,
  j = 1,
): W {
  const members = supersets(workout).find(superset => superset.group === group)?.members ?? [];
  const a = members[i];
  const b = members[j];
  if (!a || !b || a === b) return workout;
  const order = members.map(entry => (entry === a ? b : entry === b ? a : entry));
  return withMembersIn(workout, members, order);
}

/** The members keep their places in the workout and change only among themselves. */
function withMembersIn<W extends WithExercises>(workout: W, members: Entry[], order: Entry[]): W {
  const places = new Map(members.map((entry, index) => [entry, order[index] ?? entry]));
  const exercises = workout.exercises.map(entry => places.get(entry) ?? entry);
  return { ...workout, exercises: withPositions(exercises) };
}

/** Positions follow the list; an entry that is in its place stays the same object. */
export function withPositions(entries: Entry[]): Entry[] {
  return entries.map((entry, position) =>
    entry.position === position ? entry : { ...entry, position },
  );
}

/** Group numbers that fit the phone's record, for entries that only the server has. */
export function serverOnlyGroups(
  localEntries: Entry[],
  serverEntries: Entry[],
  serverOnly: Entry[],
): Entry[] {
  const counts = new Map<number, number>();
  const count = (group: number) => counts.set(group, (counts.get(group) ?? 0) + 1);
  const localGroups = new Map<string, number | null>();
  for (const entry of localEntries) {
    localGroups.set(entry.id, entry.superset_group ?? null);
    if (entry.superset_group != null) count(entry.superset_group);
  }
  /** Where the phone keeps the other members of a server's group. */
  const counterparts = new Map<number, number | null>();
  for (const entry of serverEntries) {
    const local = localGroups.get(entry.id);
    if (entry.superset_group == null || local === undefined) continue;
    if (!counterparts.has(entry.superset_group)) counterparts.set(entry.superset_group, local);
  }

  let highest = Math.max(highestGroup(localEntries), highestGroup(serverEntries));
  const given = new Map<number, number>();
  const keep = (theirs: number, number: number) => {
    given.set(theirs, number);
    return number;
  };
  const fresh = (theirs: number) => given.get(theirs) ?? keep(theirs, (highest += 1));
  const groupFor = (theirs: number) => {
    const ours = counterparts.get(theirs);
    if (ours != null && (counts.get(ours) ?? 0) < MAX_SUPERSET) return ours;
    if (ours !== undefined) return fresh(theirs);
    return given.get(theirs) ?? (counts.has(theirs) ? fresh(theirs) : keep(theirs, theirs));
  };
  return serverOnly.map(entry => {
    if (entry.superset_group == null) return entry;
    const group = groupFor(entry.superset_group);
    count(group);
    return group === entry.superset_group ? entry : { ...entry, superset_group: group };
  });
}
