import { newId } from '@/foundation/store/newId';
import type { SetRecord } from '@/records/workoutRecords';

import { enterDiary } from '../base/access';
import { day, list, text } from '../base/checks';
import { type DiaryCall, diaryOf, type Operation } from '../base/operation';
import { NO_RECORD, refuse } from '../base/refusal';
import { type Catalogue, catalogueOf, fixedId, isBuiltIn } from './catalogue';
import { addExercise } from './exercises';
import {
  loadWorkout,
  type StoredEntry,
  type StoredWorkout,
  storeWorkout,
  type WorkoutContent,
} from './storedWorkout';
import { isSystemTemplate } from './systemTemplates';

/** Supersets of one are none. */
export function withoutLoneGroups<T extends { superset_group?: number | null }>(entries: T[]): T[] {
  const groups = Map.groupBy(entries, entry => entry.superset_group);
  return entries.map(entry =>
    groups.get(entry.superset_group)?.length === 1 ? { ...entry, superset_group: null } : entry,
  );
}

/** What was planned, or what was done, as the new target. */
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

/** A custom exercise is made anew in the other diary; one that nobody knows any more stays as it is. */
function exerciseFor(call: DiaryCall, source: Catalogue, profileId: string, id: string): string {
  const exercise = source.get(id);
  if (!exercise || isBuiltIn(id) || profileId === call.profileId) return id;
  return addExercise(call.db, profileId, call.user.id, exercise).id;
}

function copy(call: DiaryCall) {
  const { db, body, user, part } = call;
  const source = loadWorkout(db, part('workoutId')) ?? refuse(404, NO_RECORD);
  const scheduled_on = day(body.scheduled_on, 'scheduled_on');
  const ids = list(body.profile_ids, 'profile_ids', 50, 1).map(id =>
    text(id, 'profile_ids', 100, 1),
  );
  const members = [...new Set(ids)].map(id => enterDiary(db, id, user.id, 'W'));
  const catalogue = catalogueOf(db, source.profile_id);
  const fromSystem = isSystemTemplate(source.source_template_id);
  return {
    items: members.map(member => {
      const { profile_id } = member;
      // The same for the same request: sent again after a lost answer, it gives no second plan.
      const { id, version } = source;
      const request = [id, version, profile_id, scheduled_on, user.id];
      const sameId = fixedId(`copy:${request.join(' ')}`);
      const before = loadWorkout(db, sameId);
      const isThere = before?.status === 'planned' && before.scheduled_on === scheduled_on;
      if (isThere) return { workout_id: sameId };
      // The first one has been moved or carried out since: another is wanted.
      const workout_id = before ? newId() : sameId;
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
        assigned_by_user_id: member.relationship === 'coach' ? user.id : null,
        lead: null,
        exercises: copiedEntries(source).map(entry => ({
          ...entry,
          exercise_id: exerciseFor(call, catalogue, profile_id, entry.exercise_id),
        })),
      };
      storeWorkout(db, { id: workout_id, profile_id }, content, undefined);
      return { workout_id };
    }),
  };
}

export const copyOperations: Operation[] = [
  {
    method: 'POST',
    path: '/workouts/:workoutId/copy',
    who: 'R',
    diary: diaryOf('workouts', 'workoutId'),
    takes: 'json',
    run: copy,
  },
];
