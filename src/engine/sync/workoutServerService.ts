import {
  archiveExerciseExercisesExerciseIdDelete,
  createExerciseExercisesPost,
  deleteWorkoutWorkoutsWorkoutIdDelete,
  getWorkoutWorkoutsWorkoutIdGet,
  listCurrentOneRmsProfilesProfileIdOneRmsGet,
  listExercisesExercisesGet,
  listTemplatesTemplatesGet,
  listWorkoutsWorkoutsGet,
  putWorkoutCoachNoteWorkoutsWorkoutIdCoachNotePut,
  putWorkoutWorkoutsWorkoutIdPut,
  resumeWorkoutWorkoutsWorkoutIdResumePost,
  takeWorkoutLeadWorkoutsWorkoutIdLeadPost,
} from '@/api/operations';
import type { CoachNotePayload, NewExercise, WorkoutPayload } from '@/records/workoutTypes';

export type WorkoutServer = typeof workoutServer;

/** Every call rejects with `ApiError` when the server refuses, and with any other error without an answer. */
export const workoutServer = {
  listExercises: (profile_id: string) =>
    listExercisesExercisesGet({ profile_id, include_archived: true }),
  createExercise: (profile_id: string, payload: NewExercise) =>
    createExerciseExercisesPost({ ...payload, profile_id }),
  archiveExercise: (id: string) => archiveExerciseExercisesExerciseIdDelete(id),
  listTemplates: (profile_id: string) => listTemplatesTemplatesGet({ profile_id }),
  listWorkouts: (profile_id: string) => listWorkoutsWorkoutsGet({ profile_id }),
  listOneRms: (profile_id: string) => listCurrentOneRmsProfilesProfileIdOneRmsGet(profile_id),
  getWorkout: (id: string, base_version?: number) =>
    getWorkoutWorkoutsWorkoutIdGet(id, { query: { base_version } }),
  putWorkout: (id: string, payload: WorkoutPayload) => putWorkoutWorkoutsWorkoutIdPut(id, payload),
  putCoachNote: (id: string, payload: CoachNotePayload) =>
    putWorkoutCoachNoteWorkoutsWorkoutIdCoachNotePut(id, payload),
  /** Refused with a conflict when the workout is no longer in the version that the user has seen. */
  deleteWorkout: (id: string, base_version?: number, phone_id?: string) =>
    deleteWorkoutWorkoutsWorkoutIdDelete(id, { query: { base_version, phone_id } }),
  resumeWorkout: (
    id: string,
    base_version: number,
    utc_offset_minutes: number,
    phone_id?: string,
  ) => resumeWorkoutWorkoutsWorkoutIdResumePost(id, { base_version, utc_offset_minutes, phone_id }),
  takeLead: (id: string, phone_id?: string) =>
    takeWorkoutLeadWorkoutsWorkoutIdLeadPost(id, { query: { phone_id } }),
};
