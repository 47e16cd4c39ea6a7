import type {
  SeenByServer,
  SetRecord,
  WorkoutDetail,
  WorkoutExerciseRecord,
} from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import {
  EDITED_IN_ENTRY,
  EDITED_IN_WORKOUT,
  SET_FIELDS,
} from '@/training-data/workout/workoutFields';

type Workout = LocalWorkout | WorkoutDetail;
type Entry = LocalWorkoutExercise | WorkoutExerciseRecord;

const textOf = <Field extends string>(
  record: { [F in Field]?: unknown },
  fields: readonly Field[],
) => JSON.stringify(fields.map(field => record[field] ?? null));

/** Moving the times of a workout moves its ticks, and is no edit of its sets. */
const setText = (set: SetRecord) =>
  textOf({ ...set, completed_at: set.completed_at ? true : null }, SET_FIELDS);

const fieldId = ({ id }: Workout | Entry, field = '') => `${id} ${field}`;
const orderText = ({ exercises = [] }: Workout) =>
  JSON.stringify(exercises.map(({ id, superset_group = null }) => [id, superset_group]));

/**
 * The workout's own fields, the order of its entries with their supersets, the entries and the sets
 * as texts by id, so that two copies can be compared part by part.
 */
export function partsOf(
  workout: Workout,
  entries: readonly Entry[] = workout.exercises ?? [],
): Record<string, string> {
  const parts: Record<string, string> = { [fieldId(workout, 'order')]: orderText(workout) };
  for (const field of EDITED_IN_WORKOUT) parts[fieldId(workout, field)] = textOf(workout, [field]);
  for (const entry of entries) {
    for (const fields of EDITED_IN_ENTRY) parts[fieldId(entry, fields[0])] = textOf(entry, fields);
    for (const set of entry.sets ?? []) parts[set.id] = setText(set);
  }
  return parts;
}

/**
 * What a phone remembers of this copy of the server. It tells later whether a difference to a newer
 * copy is an edit of this phone or news from somebody else.
 */
export function seenIn(server: WorkoutDetail): SeenByServer {
  const seen: SeenByServer = { facts: {}, sets: {}, untouched: partsOf(server) };
  for (const { id, sets = [] } of server.exercises ?? []) {
    seen.sets[id] = sets.map(set => set.id);
    for (const set of sets) if (set.completed_at) seen.facts[set.id] = set.completed_at;
  }
  return seen;
}

/** What the phone remembers with its own copy. */
export function seenOf(workout: LocalWorkout): SeenByServer {
  const { observedFacts = {}, coachNoteSeen, takenBack, untouched, exercises } = workout;
  const seen: SeenByServer = { facts: observedFacts, coachNote: coachNoteSeen, sets: {} };
  if (takenBack) seen.takenBack = takenBack;
  if (untouched) seen.untouched = untouched;
  for (const { id, server, server_set_ids = [] } of exercises) {
    if (server) seen.sets[id] = server_set_ids;
  }
  return seen;
}

/**
 * An older version of the app may have stored the text without the newest fields, which are null at
 * its end, and with the time of the tick.
 */
const inNewForm = (text: string) =>
  text.replace(/(,null)*\]$/, '').replace(/^(\["\w+",)"\d{4}-[^"]*"/, '$1true');

function isSame({ untouched }: LocalWorkout, id: string, text: string): boolean {
  const before = untouched?.[id];
  return before !== undefined && inNewForm(before) === inNewForm(text);
}

/** The fields of the entry that nobody has changed on this phone. */
export function untouchedFields(workout: LocalWorkout, entry: Entry) {
  // An older version of the app has stored one text for all of them.
  const isWhole = isSame(workout, entry.id, textOf(entry, EDITED_IN_ENTRY.flat()));
  return EDITED_IN_ENTRY.filter(
    fields => isWhole || isSame(workout, fieldId(entry, fields[0]), textOf(entry, fields)),
  ).flat();
}

/** True when nobody has changed the part on this phone, so that a newer copy tells what it is now. */
export const isUntouched = {
  field: (workout: LocalWorkout, field: (typeof EDITED_IN_WORKOUT)[number]) =>
    isSame(workout, fieldId(workout, field), textOf(workout, [field])),
  order: (workout: LocalWorkout) => isSame(workout, fieldId(workout, 'order'), orderText(workout)),
  set: (workout: LocalWorkout, set: SetRecord) => isSame(workout, set.id, setText(set)),
};

/** True when the server has had the entry, so that a copy without it means that it was removed. */
export const hadEntry = (workout: LocalWorkout, entry: LocalWorkoutExercise): boolean =>
  Boolean(entry.server) || untouchedFields(workout, entry).length === EDITED_IN_ENTRY.flat().length;

/** The same for a set of the entry. */
export const hadSet = (
  workout: LocalWorkout,
  { server_set_ids = [] }: LocalWorkoutExercise,
  set: SetRecord,
): boolean => server_set_ids.includes(set.id) || isUntouched.set(workout, set);

/** This phone has unticked or removed the entry or set. */
export const isTakenBack = ({ takenBack }: LocalWorkout, { id }: { id: string }): boolean =>
  takenBack?.[id] !== undefined;

/** True for a tick that this phone has neither seen nor made itself. */
export function isNews(workout: LocalWorkout, { id, completed_at }: SetRecord): boolean {
  if (!completed_at || completed_at === workout.observedFacts?.[id]) return false;
  return !workout.takenBack?.[id]?.includes(completed_at);
}

/** Somebody else has done a set, and this phone hasn't seen it. */
export const hasNews = (workout: LocalWorkout, theirs: WorkoutDetail): boolean =>
  (theirs.exercises ?? []).some(({ sets }) => (sets ?? []).some(set => isNews(workout, set)));
