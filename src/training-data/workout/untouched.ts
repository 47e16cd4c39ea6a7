import type { SetRecord, WorkoutDetail, WorkoutExerciseRecord } from '@/records/workoutRecords';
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

/** After an edit: what was changed counts as this phone's own, also when it is changed back. */
export function withoutTouched(
  workout: LocalWorkout,
  before: Readonly<Record<string, string>>,
  now: Readonly<Record<string, string>>,
): LocalWorkout {
  const { untouched = {} } = workout;
  const touched = Object.keys(before).filter(id => id in untouched && now[id] !== before[id]);
  if (touched.length === 0) return workout;
  const left = { ...untouched };
  for (const id of touched) delete left[id];
  return { ...workout, untouched: left };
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

/** The fields of the entry that nobody has changed on this phone since the last copy of the server. */
export function untouchedFields(workout: LocalWorkout, entry: Entry) {
  // An older version of the app has stored one text for all of them.
  const isWhole = isSame(workout, entry.id, textOf(entry, EDITED_IN_ENTRY.flat()));
  return EDITED_IN_ENTRY.filter(
    fields => isWhole || isSame(workout, fieldId(entry, fields[0]), textOf(entry, fields)),
  ).flat();
}

/**
 * True when nobody has changed the part on this phone since the last copy of the server, so that a
 * newer copy tells what it is now.
 */
export const isUntouched = {
  field: (workout: LocalWorkout, field: (typeof EDITED_IN_WORKOUT)[number]) =>
    isSame(workout, fieldId(workout, field), textOf(workout, [field])),
  order: (workout: LocalWorkout) => isSame(workout, fieldId(workout, 'order'), orderText(workout)),
  entry: (workout: LocalWorkout, entry: Entry) =>
    untouchedFields(workout, entry).length === EDITED_IN_ENTRY.flat().length,
  set: (workout: LocalWorkout, set: SetRecord) => isSame(workout, set.id, setText(set)),
};
