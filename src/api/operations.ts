import { route } from '@/api/operation';
import type { Query } from '@/api/operation';
import type {
  AuthSession,
  Measurement,
  MeasurementSaved,
  Profile,
  ProfileAccessEntry,
  ProfileInvite,
  SegmentReading,
  ExtractedReport,
  ManualMeasurement,
} from '@/records/accountRecords';
import type {
  BodySizesDay,
  BodySizesPatch,
  CoachAthletes,
  AthleteDay,
  CurrentOneRm,
  BodySizeValues,
  ExerciseNote,
  ExerciseWeightStep,
  HintsAnswer,
  HintsUpdate,
  IntensitySetting,
  InviteRedeemResult,
  Items,
  InviteOptions,
  NewOneRm,
  OneRmHistory,
  OfProfile,
  ProfilePatch,
  PulseUpload,
  Registration,
  SeenValues,
  ShareLink,
  SharePreview,
  SignedIn,
  WeekGoalChange,
  WorkoutCopy,
  WorkoutsQuery,
  ShareRequest,
  IssuedTemplateUpdate,
  NoteUpdate,
} from '@/records/operationTypes';
import type { TemplateRecord, WrittenTemplate } from '@/records/templateTypes';
import type {
  CatalogExercise,
  OneRmEntry,
  TrainingPreferences,
  WorkoutDetail,
  WorkoutListItem,
  IntensityPreset,
  PreferencesPayload,
} from '@/records/workoutRecords';
import type { CoachNotePayload, NewExercise, WorkoutPayload } from '@/records/workoutTypes';

/**
 * Every operation of the server with its URL builder. Arguments: the ids of the path, the body, the query, the
 * request options. A failed answer rejects with `ApiError`.
 */

// Account
export const [
  authChangePasswordAuthChangePasswordPost,
  getAuthChangePasswordAuthChangePasswordPostUrl,
] = route('POST /auth/change-password').json<
  { current_password: string; new_password: string },
  AuthSession
>();
export const [authLoginAuthLoginPost, getAuthLoginAuthLoginPostUrl] = route(
  'POST /auth/login',
).json<{ email: string; password: string }, SignedIn>();
export const [authLogoutAuthLogoutPost, getAuthLogoutAuthLogoutPostUrl] =
  route('POST /auth/logout').plain<void>();
export const [authUpdateMeAuthMePatch, getAuthUpdateMeAuthMePatchUrl] = route(
  'PATCH /auth/me',
).json<{ display_name: string }, AuthSession>();
export const [authRegisterAuthRegisterPost, getAuthRegisterAuthRegisterPostUrl] = route(
  'POST /auth/register',
).json<Registration, SignedIn>();
export const [authSessionAuthSessionGet, getAuthSessionAuthSessionGetUrl] =
  route('GET /auth/session').plain<AuthSession>();
export const [
  authSetupPasswordAuthSetupPasswordPost,
  getAuthSetupPasswordAuthSetupPasswordPostUrl,
] = route('POST /auth/setup-password').json<{ password: string; token: string }, SignedIn>();

// Coaching
export const [listCoachAthletesCoachAthletesGet, getListCoachAthletesCoachAthletesGetUrl] = route(
  'GET /coach/athletes',
).query<{ today: string; tz?: string }, CoachAthletes>();
export const [coachDayCoachAthletesDayGet, getCoachDayCoachAthletesDayGetUrl] = route(
  'GET /coach/athletes/day',
).query<{ on: string; tz?: string }, Items<AthleteDay>>();
export const [putNoteCoachAthletesProfileIdNotePut, getPutNoteCoachAthletesProfileIdNotePutUrl] =
  route('PUT /coach/athletes/{profileId}/note').json<
    Omit<NoteUpdate, 'note'> & { note: string | null },
    { note: string | null }
  >();
export const [
  deleteCoachTemplateCoachAthletesProfileIdTemplatesTemplateIdDelete,
  getDeleteCoachTemplateCoachAthletesProfileIdTemplatesTemplateIdDeleteUrl,
] = route('DELETE /coach/athletes/{profileId}/templates/{templateId}').plain<void>();
export const [
  putCoachTemplateCoachAthletesProfileIdTemplatesTemplateIdPut,
  getPutCoachTemplateCoachAthletesProfileIdTemplatesTemplateIdPutUrl,
] = route('PUT /coach/athletes/{profileId}/templates/{templateId}').json<
  IssuedTemplateUpdate,
  TemplateRecord
>();
export const [
  markAllViewedCoachAthletesProfileIdViewedPost,
  getMarkAllViewedCoachAthletesProfileIdViewedPostUrl,
] = route('POST /coach/athletes/{profileId}/viewed').plain<void>();
export const [
  markViewedCoachWorkoutsWorkoutIdViewedPost,
  getMarkViewedCoachWorkoutsWorkoutIdViewedPostUrl,
] = route('POST /coach/workouts/{workoutId}/viewed').plain<void>();

// Exercises
export const [listExercisesExercisesGet, getListExercisesExercisesGetUrl] = route(
  'GET /exercises',
).query<OfProfile & { include_archived: boolean }, Items<CatalogExercise>>();
export const [createExerciseExercisesPost, getCreateExerciseExercisesPostUrl] = route(
  'POST /exercises',
).json<OfProfile & NewExercise, CatalogExercise>();
export const [
  archiveExerciseExercisesExerciseIdDelete,
  getArchiveExerciseExercisesExerciseIdDeleteUrl,
] = route('DELETE /exercises/{exerciseId}').query<Query, void>();

// Health
export const [healthHealthGet, getHealthHealthGetUrl] = route('GET /health').plain<{
  status: string;
}>();

// Hints
export const [getHintsMeHintsGet, getGetHintsMeHintsGetUrl] =
  route('GET /me/hints').plain<HintsAnswer>();
export const [updateHintsMeHintsPost, getUpdateHintsMeHintsPostUrl] = route('POST /me/hints').json<
  HintsUpdate,
  HintsAnswer
>();
export const [resetHintsMeHintsResetPost, getResetHintsMeHintsResetPostUrl] =
  route('POST /me/hints/reset').plain<HintsAnswer>();

// Measurements
export const [listMeasurementsMeasurementsGet, getListMeasurementsMeasurementsGetUrl] = route(
  'GET /measurements',
).query<OfProfile, Items<Measurement>>();
export const [
  createManualMeasurementMeasurementsManualPost,
  getCreateManualMeasurementMeasurementsManualPostUrl,
] = route('POST /measurements/manual').json<ManualMeasurement, MeasurementSaved>();
export const [
  deleteMeasurementMeasurementsMeasurementIdDelete,
  getDeleteMeasurementMeasurementsMeasurementIdDeleteUrl,
] = route('DELETE /measurements/{measurementId}').plain<void>();
export const [
  restoreMeasurementMeasurementsMeasurementIdRestorePost,
  getRestoreMeasurementMeasurementsMeasurementIdRestorePostUrl,
] = route('POST /measurements/{measurementId}/restore').plain<MeasurementSaved>();
export const [
  getMeasurementSegmentsMeasurementsMeasurementIdSegmentsGet,
  getGetMeasurementSegmentsMeasurementsMeasurementIdSegmentsGetUrl,
] = route('GET /measurements/{measurementId}/segments').plain<Items<SegmentReading>>();

// Invites
export const [
  lookAtProfileInviteProfileInvitesCodeGet,
  getLookAtProfileInviteProfileInvitesCodeGetUrl,
] = route('GET /profile-invites/{code}').plain<Pick<InviteRedeemResult, 'relationship'>>();
export const [
  redeemProfileInviteProfileInvitesRedeemPost,
  getRedeemProfileInviteProfileInvitesRedeemPostUrl,
] = route('POST /profile-invites/redeem').json<{ code: string }, InviteRedeemResult>();

// Diaries and what belongs to one
export const [listProfilesProfilesGet, getListProfilesProfilesGetUrl] =
  route('GET /profiles').plain<Items<Profile>>();
export const [createProfileProfilesPost, getCreateProfileProfilesPostUrl] = route(
  'POST /profiles',
).json<{ display_name: string }, Profile>();
export const [createSelfProfileProfilesSelfPost, getCreateSelfProfileProfilesSelfPostUrl] = route(
  'POST /profiles/self',
).json<object, Profile>();
export const [updateProfileProfilesProfileIdPatch, getUpdateProfileProfilesProfileIdPatchUrl] =
  route('PATCH /profiles/{profileId}').json<ProfilePatch, Profile>();
export const [
  listProfileAccessProfilesProfileIdAccessGet,
  getListProfileAccessProfilesProfileIdAccessGetUrl,
] = route('GET /profiles/{profileId}/access').plain<Items<ProfileAccessEntry>>();
export const [
  deleteProfileAccessProfilesProfileIdAccessTargetUserIdDelete,
  getDeleteProfileAccessProfilesProfileIdAccessTargetUserIdDeleteUrl,
] = route('DELETE /profiles/{profileId}/access/{targetUserId}').plain<void>();
export const [
  getActiveProgramProfilesProfileIdActiveProgramGet,
  getGetActiveProgramProfilesProfileIdActiveProgramGetUrl,
] = route('GET /profiles/{profileId}/active-program').plain<{ program: string | null }>();
export const [
  putActiveProgramProfilesProfileIdActiveProgramPut,
  getPutActiveProgramProfilesProfileIdActiveProgramPutUrl,
] = route('PUT /profiles/{profileId}/active-program').json<
  { program: string | null; seen?: SeenValues },
  { program: string | null }
>();
export const [
  archiveProfileProfilesProfileIdArchivePost,
  getArchiveProfileProfilesProfileIdArchivePostUrl,
] = route('POST /profiles/{profileId}/archive').plain<Profile>();
export const [
  listBodySizesProfilesProfileIdBodySizesGet,
  getListBodySizesProfilesProfileIdBodySizesGetUrl,
] = route('GET /profiles/{profileId}/body-sizes').plain<Items<BodySizesDay>>();
export const [
  deleteBodySizesProfilesProfileIdBodySizesMeasuredOnDelete,
  getDeleteBodySizesProfilesProfileIdBodySizesMeasuredOnDeleteUrl,
] = route('DELETE /profiles/{profileId}/body-sizes/{measuredOn}').plain<void>();
export const [
  putBodySizesProfilesProfileIdBodySizesMeasuredOnPut,
  getPutBodySizesProfilesProfileIdBodySizesMeasuredOnPutUrl,
] = route('PUT /profiles/{profileId}/body-sizes/{measuredOn}').json<
  BodySizesPatch & { seen?: BodySizeValues; age_ms?: number },
  BodySizesDay
>();
export const [
  restoreBodySizesProfilesProfileIdBodySizesMeasuredOnRestorePost,
  getRestoreBodySizesProfilesProfileIdBodySizesMeasuredOnRestorePostUrl,
] = route('POST /profiles/{profileId}/body-sizes/{measuredOn}/restore').plain<void>();
export const [
  listExerciseFavoritesProfilesProfileIdExerciseFavoritesGet,
  getListExerciseFavoritesProfilesProfileIdExerciseFavoritesGetUrl,
] = route('GET /profiles/{profileId}/exercise-favorites').plain<{ exercise_ids: string[] }>();
export const [
  putExerciseFavoriteProfilesProfileIdExerciseFavoritesExerciseIdPut,
  getPutExerciseFavoriteProfilesProfileIdExerciseFavoritesExerciseIdPutUrl,
] = route('PUT /profiles/{profileId}/exercise-favorites/{exerciseId}').json<
  { is_favorite: boolean },
  void
>();
export const [
  listExerciseNotesProfilesProfileIdExerciseNotesGet,
  getListExerciseNotesProfilesProfileIdExerciseNotesGetUrl,
] = route('GET /profiles/{profileId}/exercise-notes').plain<Items<ExerciseNote>>();
export const [
  putExerciseNoteProfilesProfileIdExerciseNotesExerciseIdPut,
  getPutExerciseNoteProfilesProfileIdExerciseNotesExerciseIdPutUrl,
] = route('PUT /profiles/{profileId}/exercise-notes/{exerciseId}').json<NoteUpdate, ExerciseNote>();
export const [
  listExerciseSettingsProfilesProfileIdExerciseSettingsGet,
  getListExerciseSettingsProfilesProfileIdExerciseSettingsGetUrl,
] = route('GET /profiles/{profileId}/exercise-settings').plain<Items<ExerciseWeightStep>>();
export const [
  putExerciseSettingsProfilesProfileIdExerciseSettingsExerciseIdPut,
  getPutExerciseSettingsProfilesProfileIdExerciseSettingsExerciseIdPutUrl,
] = route('PUT /profiles/{profileId}/exercise-settings/{exerciseId}').json<
  { weight_step_kg: number | null; seen?: SeenValues },
  ExerciseWeightStep
>();
export const [
  getIntensitySettingsProfilesProfileIdIntensitySettingsGet,
  getGetIntensitySettingsProfilesProfileIdIntensitySettingsGetUrl,
] = route('GET /profiles/{profileId}/intensity-settings').plain<Items<IntensitySetting>>();
export const [
  resetIntensitySettingProfilesProfileIdIntensitySettingsMuscleGroupLevelDelete,
  getResetIntensitySettingProfilesProfileIdIntensitySettingsMuscleGroupLevelDeleteUrl,
] = route(
  'DELETE /profiles/{profileId}/intensity-settings/{muscleGroup}/{level}',
).plain<IntensitySetting>();
export const [
  putIntensitySettingProfilesProfileIdIntensitySettingsMuscleGroupLevelPut,
  getPutIntensitySettingProfilesProfileIdIntensitySettingsMuscleGroupLevelPutUrl,
] = route('PUT /profiles/{profileId}/intensity-settings/{muscleGroup}/{level}').json<
  IntensityPreset,
  IntensitySetting
>();
export const [
  listProfileInvitesProfilesProfileIdInviteCodesGet,
  getListProfileInvitesProfilesProfileIdInviteCodesGetUrl,
] = route('GET /profiles/{profileId}/invite-codes').plain<Items<ProfileInvite>>();
export const [
  createProfileInviteProfilesProfileIdInviteCodesPost,
  getCreateProfileInviteProfilesProfileIdInviteCodesPostUrl,
] = route('POST /profiles/{profileId}/invite-codes').json<InviteOptions, ProfileInvite>();
export const [
  listCurrentOneRmsProfilesProfileIdOneRmsGet,
  getListCurrentOneRmsProfilesProfileIdOneRmsGetUrl,
] = route('GET /profiles/{profileId}/one-rms').plain<Items<CurrentOneRm>>();
export const [setOneRmProfilesProfileIdOneRmsPost, getSetOneRmProfilesProfileIdOneRmsPostUrl] =
  route('POST /profiles/{profileId}/one-rms').json<NewOneRm, OneRmEntry>();
export const [
  listOneRmHistoryProfilesProfileIdOneRmsExerciseIdGet,
  getListOneRmHistoryProfilesProfileIdOneRmsExerciseIdGetUrl,
] = route('GET /profiles/{profileId}/one-rms/{exerciseId}').plain<OneRmHistory>();
export const [
  deleteOneRmProfilesProfileIdOneRmsExerciseIdOneRmIdDelete,
  getDeleteOneRmProfilesProfileIdOneRmsExerciseIdOneRmIdDeleteUrl,
] = route('DELETE /profiles/{profileId}/one-rms/{exerciseId}/{oneRmId}').plain<void>();
export const [
  deleteProfilePhotoProfilesProfileIdPhotoDelete,
  getDeleteProfilePhotoProfilesProfileIdPhotoDeleteUrl,
] = route('DELETE /profiles/{profileId}/photo').plain<Profile>();
export const [
  getProfilePhotoProfilesProfileIdPhotoGet,
  getGetProfilePhotoProfilesProfileIdPhotoGetUrl,
] = route('GET /profiles/{profileId}/photo').text();
export const [
  putProfilePhotoProfilesProfileIdPhotoPut,
  getPutProfilePhotoProfilesProfileIdPhotoPutUrl,
] = route('PUT /profiles/{profileId}/photo').file<Profile>();
export const [
  getTrainingPreferencesProfilesProfileIdTrainingPreferencesGet,
  getGetTrainingPreferencesProfilesProfileIdTrainingPreferencesGetUrl,
] = route('GET /profiles/{profileId}/training-preferences').plain<TrainingPreferences>();
export const [
  putTrainingPreferencesProfilesProfileIdTrainingPreferencesPut,
  getPutTrainingPreferencesProfilesProfileIdTrainingPreferencesPutUrl,
] = route('PUT /profiles/{profileId}/training-preferences').json<
  PreferencesPayload,
  TrainingPreferences
>();
export const [
  unarchiveProfileProfilesProfileIdUnarchivePost,
  getUnarchiveProfileProfilesProfileIdUnarchivePostUrl,
] = route('POST /profiles/{profileId}/unarchive').plain<Profile>();
export const [
  putWeekGoalProfilesProfileIdWeekGoalPut,
  getPutWeekGoalProfilesProfileIdWeekGoalPutUrl,
] = route('PUT /profiles/{profileId}/week-goal').json<WeekGoalChange, TrainingPreferences>();

// Shares
export const [listSharesSharesGet, getListSharesSharesGetUrl] = route('GET /shares').query<
  OfProfile,
  Items<ShareLink>
>();
export const [createShareSharesPost, getCreateShareSharesPostUrl] = route('POST /shares').json<
  ShareRequest & { snapshot_hash: string },
  ShareLink
>();
export const [previewShareSharesPreviewPost, getPreviewShareSharesPreviewPostUrl] = route(
  'POST /shares/preview',
).json<{ token: string }, SharePreview>();
export const [
  previewShareSourceSharesPreviewSourcePost,
  getPreviewShareSourceSharesPreviewSourcePostUrl,
] = route('POST /shares/preview-source').json<ShareRequest, SharePreview>();
export const [saveShareSharesSavePost, getSaveShareSharesSavePostUrl] = route(
  'POST /shares/save',
).json<OfProfile & { token: string }, TemplateRecord>();
export const [revokeShareSharesShareIdDelete, getRevokeShareSharesShareIdDeleteUrl] = route(
  'DELETE /shares/{shareId}',
).plain<void>();

// Sets
export const [listTemplatesTemplatesGet, getListTemplatesTemplatesGetUrl] = route(
  'GET /templates',
).query<OfProfile, Items<TemplateRecord>>();
export const [
  deleteOwnTemplateTemplatesTemplateIdDelete,
  getDeleteOwnTemplateTemplatesTemplateIdDeleteUrl,
] = route('DELETE /templates/{templateId}').query<OfProfile, TemplateRecord | void>();
export const [putOwnTemplateTemplatesTemplateIdPut, getPutOwnTemplateTemplatesTemplateIdPutUrl] =
  route('PUT /templates/{templateId}').jsonAndQuery<WrittenTemplate, OfProfile, TemplateRecord>();

// Updates of the installed app
export const [apkInfoUpdatesApkGet, getApkInfoUpdatesApkGetUrl] =
  route('GET /updates/apk').plain<object>();
export const [downloadApkDownloadVandelorixApkGet, getDownloadApkDownloadVandelorixApkGetUrl] =
  route('GET /download/Vandelorix.apk').text();
export const [manifestUpdatesManifestGet, getManifestUpdatesManifestGetUrl] =
  route('GET /updates/manifest').plain<object>();
export const [
  assetUpdatesAssetsRuntimeVersionFolderPathGet,
  getAssetUpdatesAssetsRuntimeVersionFolderPathGetUrl,
] = route('GET /updates/assets/{runtimeVersion}/{folder}/{path}').text();

// Reports of the body analyser
export const [uploadPdfUploadsPdfPost, getUploadPdfUploadsPdfPostUrl] = route(
  'POST /uploads/pdf',
).fileAndQuery<OfProfile, MeasurementSaved>();
export const [extractPhotoUploadsPhotoExtractPost, getExtractPhotoUploadsPhotoExtractPostUrl] =
  route('POST /uploads/photo-extract').file<{ parsed: ExtractedReport }>();

// Workouts
export const [listWorkoutsWorkoutsGet, getListWorkoutsWorkoutsGetUrl] = route(
  'GET /workouts',
).query<WorkoutsQuery, Items<WorkoutListItem>>();
export const [deleteWorkoutWorkoutsWorkoutIdDelete, getDeleteWorkoutWorkoutsWorkoutIdDeleteUrl] =
  route('DELETE /workouts/{workoutId}').plain<void>();
export const [getWorkoutWorkoutsWorkoutIdGet, getGetWorkoutWorkoutsWorkoutIdGetUrl] = route(
  'GET /workouts/{workoutId}',
).plain<WorkoutDetail>();
export const [putWorkoutWorkoutsWorkoutIdPut, getPutWorkoutWorkoutsWorkoutIdPutUrl] = route(
  'PUT /workouts/{workoutId}',
).json<WorkoutPayload, WorkoutDetail>();
export const [
  putWorkoutCoachNoteWorkoutsWorkoutIdCoachNotePut,
  getPutWorkoutCoachNoteWorkoutsWorkoutIdCoachNotePutUrl,
] = route('PUT /workouts/{workoutId}/coach-note').json<CoachNotePayload, WorkoutDetail>();
export const [copyWorkoutWorkoutsWorkoutIdCopyPost, getCopyWorkoutWorkoutsWorkoutIdCopyPostUrl] =
  route('POST /workouts/{workoutId}/copy').json<
    WorkoutCopy,
    Items<{ workout_id: string; version: number }>
  >();
export const [
  takeWorkoutLeadWorkoutsWorkoutIdLeadPost,
  getTakeWorkoutLeadWorkoutsWorkoutIdLeadPostUrl,
] = route('POST /workouts/{workoutId}/lead').plain<WorkoutDetail>();
export const [getPulseWorkoutsWorkoutIdPulseGet, getGetPulseWorkoutsWorkoutIdPulseGetUrl] = route(
  'GET /workouts/{workoutId}/pulse',
).plain<PulseUpload>();
export const [putPulseWorkoutsWorkoutIdPulsePut, getPutPulseWorkoutsWorkoutIdPulsePutUrl] = route(
  'PUT /workouts/{workoutId}/pulse',
).json<PulseUpload, void>();
export const [
  resumeWorkoutWorkoutsWorkoutIdResumePost,
  getResumeWorkoutWorkoutsWorkoutIdResumePostUrl,
] = route('POST /workouts/{workoutId}/resume').query<
  { base_version: number; utc_offset_minutes: number; phone_id?: string },
  WorkoutDetail
>();
export const [
  revertWorkoutToPlanWorkoutsWorkoutIdRevertToPlanPost,
  getRevertWorkoutToPlanWorkoutsWorkoutIdRevertToPlanPostUrl,
] = route('POST /workouts/{workoutId}/revert-to-plan').plain<WorkoutDetail>();
