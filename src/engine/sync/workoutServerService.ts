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
import type { WorkoutServer } from '@/engine/enginePorts';

export const workoutServer: WorkoutServer = {
  listExercises: profile_id => listExercisesExercisesGet({ profile_id, include_archived: true }),
  createExercise: (profile_id, payload) => createExerciseExercisesPost({ ...payload, profile_id }),
  archiveExercise: id => archiveExerciseExercisesExerciseIdDelete(id),
  listTemplates: profile_id => listTemplatesTemplatesGet({ profile_id }),
  listWorkouts: profile_id => listWorkoutsWorkoutsGet({ profile_id }),
  listOneRms: listCurrentOneRmsProfilesProfileIdOneRmsGet,
  getWorkout: id => getWorkoutWorkoutsWorkoutIdGet(id),
  putWorkout: (id, payload) => putWorkoutWorkoutsWorkoutIdPut(id, payload),
  putCoachNote: (id, payload) => putWorkoutCoachNoteWorkoutsWorkoutIdCoachNotePut(id, payload),
  deleteWorkout: (id, base_version, phone_id) =>
    deleteWorkoutWorkoutsWorkoutIdDelete(id, { base_version, phone_id }),
  resumeWorkout: (id, base_version, utc_offset_minutes) =>
    resumeWorkoutWorkoutsWorkoutIdResumePost(id, { base_version, utc_offset_minutes }),
  takeLead: id => takeWorkoutLeadWorkoutsWorkoutIdLeadPost(id),
};
