import { newId } from '@/foundation/store/newId';
import type { SetRecord } from '@/records/workoutRecords';

import { enterDiary } from '../base/access';
import { day, list, text, textOrNull } from '../base/checks';
import { turns } from '../base/line';
import { type DiaryCall, diaryOf, type Operation } from '../base/operation';
import { NO_RECORD, refuse, TOO_LARGE } from '../base/refusal';
import { type Catalogue, catalogueOf, fixedId, isBuiltIn } from './catalogue';
import { addExercises } from './exercises';
import {
  hasBeen,
  loadWorkout,
  type StoredEntry,
  type StoredWorkout,
  storeWorkout,
  type WorkoutContent,
} from './storedWorkout';
import { isSystemTemplate } from './systemTemplates';

/** An entry that is left alone in its superset leaves the superset. */
export function withoutLoneGroups<T extends { superset_group?: number | null }>(entries: T[]): T[] {
  const groups = Map.groupBy(entries, entry => entry.superset_group);
  return entries.map(entry =>
    groups.get(entry.superset_group)?.length === 1 ? { ...entry, superset_group: null } : entry,
  );
}

/** A copied set has only targets: what was done in a done workout, else what was planned. */
function copiedSet(set: SetRecord, index: number, isDone: boolean): SetRecord {
  const target = (planned: number | null | undefined, done: number | null | undefined) =>
    (isDone ? done : (planned ?? done)) ?? null;
  const least = target(set.target_reps_min ?? set.target_reps_max, set.actual_reps);
  const most = target(set.target_reps_max ?? set.target_reps_min, set.actual_reps);
  const duration = target(set.target_duration_s, set.actual_duration_s);
  const distance = target(set.target_distance_m, set.actual_distance_m);
  const level = target(set.target_level, set.actual_level);
  return {
    id: newId(),
    position: index + 1,
    set_type: set.set_type,
    round: set.round ?? null,
    completed_at: null,
    target_weight_kg: null,
    target_reps_min: least,
    target_reps_max: most,
    target_duration_s: duration,
    target_distance_m: distance,
    target_level: level,
    target_rpe: null,
    actual_weight_kg: null,
    actual_reps: most,
    actual_duration_s: duration,
    actual_distance_m: distance,
    actual_level: level,
  };
}

function copiedEntries({ status, exercises }: StoredWorkout): StoredEntry[] {
  const isDone = status === 'done';
  const kept = exercises
    .map(entry => ({
      ...entry,
      sets: isDone ? entry.sets.filter(set => set.completed_at) : entry.sets,
    }))
    .filter(entry => !isDone || entry.sets.length);
  return withoutLoneGroups(kept).map((entry, position) => ({
    ...entry,
    id: newId(),
    position,
    intensity_source: null,
    note: null,
    superset_rest_s: entry.superset_group === null ? null : entry.superset_rest_s,
    planned_sets: null,
    sets: entry.sets.map((set, index) => copiedSet(set, index, isDone)),
  }));
}

/** Custom exercises are made anew in the other diary; one that nobody knows any more stays as it is. */
function inDiary(call: DiaryCall, source: Catalogue, profileId: string, entries: StoredEntry[]) {
  if (profileId === call.profileId) return entries;
  const custom = [...new Set(entries.map(entry => entry.exercise_id))].flatMap(id =>
    isBuiltIn(id) ? [] : (source.get(id) ?? []),
  );
  const added = addExercises(call.db, profileId, call.user.id, custom);
  const ids = new Map(custom.map(({ id }, index) => [id, added[index]]));
  return entries.map(entry => ({
    ...entry,
    exercise_id: ids.get(entry.exercise_id) ?? entry.exercise_id,
  }));
}

/** More sets and entries than anybody trains. */
const MOST_ROWS = 1_000;

async function copy(call: DiaryCall) {
  const { db, body, user, part } = call;
  const source = loadWorkout(db, part('workoutId')) ?? refuse(404, NO_RECORD);
  const rows = source.exercises.reduce((sum, entry) => sum + 1 + entry.sets.length, 0);
  if (rows > MOST_ROWS) refuse(413, TOO_LARGE);
  const scheduled_on = day(body.scheduled_on, 'scheduled_on');
  // `press_id` names one tap on the button. Without it, each request is a tap of its own.
  const press = textOrNull(body.press_id, 'press_id', 100) ?? newId();
  const ids = list(body.profile_ids, 'profile_ids', 50, 1).map(id =>
    text(id, 'profile_ids', 100, 1),
  );
  const enter = (id: string) => enterDiary(db, id, user.id, 'W');
  ids.forEach(enter);
  const catalogue = catalogueOf(db, source.profile_id);
  const fromSystem = isSystemTemplate(source.source_template_id);
  const copyFor = (profile_id: string): string => {
    // The coach may have lost the access while the others got their copies.
    const { relationship } = enter(profile_id);
    // Sent again after a lost answer, the request finds the plans that it made, even if they were
    // changed or deleted.
    const made = [press, source.id, profile_id, scheduled_on, user.id];
    const workout_id = fixedId(`copy:${JSON.stringify(made)}`);
    if (hasBeen(db, workout_id)) return workout_id;
    const content: WorkoutContent = {
      source_template_id: fromSystem ? source.source_template_id : null,
      source_template_known: true,
      title: source.title,
      status: 'planned',
      scheduled_on,
      started_at: null,
      finished_at: null,
      note: null,
      coach_note: null,
      assigned_by_user_id: relationship === 'coach' ? user.id : null,
      lead: null,
      exercises: inDiary(call, catalogue, profile_id, copiedEntries(source)),
    };
    storeWorkout(db, { id: workout_id, profile_id }, content, undefined);
    return workout_id;
  };
  const items: { workout_id: string }[] = [];
  for (const id of new Set(ids)) {
    // Each copy is a turn of its own, so that nobody waits for all of them. If the request breaks off,
    // sending it again makes only the missing ones.
    const workout_id = await turns.pass(user.id, () => db.together(() => copyFor(id)));
    items.push({ workout_id });
  }
  return { items };
}

export const copyOperations: Operation[] = [
  {
    method: 'POST',
    path: '/workouts/:workoutId/copy',
    who: 'R',
    diary: diaryOf('workouts', 'workoutId'),
    takes: 'json',
    waits: true,
    run: copy,
  },
];
