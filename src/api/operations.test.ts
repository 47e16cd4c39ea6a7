import { setAuthToken } from '@/api/authTokenStorage';
import * as operations from '@/api/operations';
import { apiBaseUrl } from '@/platform/build';

/** The first word, the path and the method make the operation's name; the last words are what it takes beside ids. */
const TAKES = `
authChangePassword POST /auth/change-password body
authLogin POST /auth/login body
authLogout POST /auth/logout
authUpdateMe PATCH /auth/me body
authRegister POST /auth/register body
authSession GET /auth/session
authSetupPassword POST /auth/setup-password body
listCoachAthletes GET /coach/athletes query
coachDay GET /coach/athletes/day query
putNote PUT /coach/athletes/{profileId}/note body
deleteCoachTemplate DELETE /coach/athletes/{profileId}/templates/{templateId}
putCoachTemplate PUT /coach/athletes/{profileId}/templates/{templateId} body
markAllViewed POST /coach/athletes/{profileId}/viewed
markViewed POST /coach/workouts/{workoutId}/viewed
listExercises GET /exercises query
createExercise POST /exercises body
archiveExercise DELETE /exercises/{exerciseId} query
health GET /health
getHints GET /me/hints
updateHints POST /me/hints body
resetHints POST /me/hints/reset
listMeasurements GET /measurements query
createManualMeasurement POST /measurements/manual body
deleteMeasurement DELETE /measurements/{measurementId}
restoreMeasurement POST /measurements/{measurementId}/restore
getMeasurementSegments GET /measurements/{measurementId}/segments
redeemProfileInvite POST /profile-invites/redeem body
listProfiles GET /profiles
createProfile POST /profiles body
createSelfProfile POST /profiles/self body
updateProfile PATCH /profiles/{profileId} body
listProfileAccess GET /profiles/{profileId}/access
deleteProfileAccess DELETE /profiles/{profileId}/access/{targetUserId}
getActiveProgram GET /profiles/{profileId}/active-program
putActiveProgram PUT /profiles/{profileId}/active-program body
archiveProfile POST /profiles/{profileId}/archive
listBodySizes GET /profiles/{profileId}/body-sizes
deleteBodySizes DELETE /profiles/{profileId}/body-sizes/{measuredOn}
putBodySizes PUT /profiles/{profileId}/body-sizes/{measuredOn} body
restoreBodySizes POST /profiles/{profileId}/body-sizes/{measuredOn}/restore
listExerciseFavorites GET /profiles/{profileId}/exercise-favorites
putExerciseFavorite PUT /profiles/{profileId}/exercise-favorites/{exerciseId} body
listExerciseNotes GET /profiles/{profileId}/exercise-notes
putExerciseNote PUT /profiles/{profileId}/exercise-notes/{exerciseId} body
listExerciseSettings GET /profiles/{profileId}/exercise-settings
putExerciseSettings PUT /profiles/{profileId}/exercise-settings/{exerciseId} body
getIntensitySettings GET /profiles/{profileId}/intensity-settings
resetIntensitySetting DELETE /profiles/{profileId}/intensity-settings/{muscleGroup}/{level}
putIntensitySetting PUT /profiles/{profileId}/intensity-settings/{muscleGroup}/{level} body
listProfileInvites GET /profiles/{profileId}/invite-codes
createProfileInvite POST /profiles/{profileId}/invite-codes body
listCurrentOneRms GET /profiles/{profileId}/one-rms
setOneRm POST /profiles/{profileId}/one-rms body
listOneRmHistory GET /profiles/{profileId}/one-rms/{exerciseId}
deleteOneRm DELETE /profiles/{profileId}/one-rms/{exerciseId}/{oneRmId}
deleteProfilePhoto DELETE /profiles/{profileId}/photo
getProfilePhoto GET /profiles/{profileId}/photo
putProfilePhoto PUT /profiles/{profileId}/photo file
getTrainingPreferences GET /profiles/{profileId}/training-preferences
putTrainingPreferences PUT /profiles/{profileId}/training-preferences body
unarchiveProfile POST /profiles/{profileId}/unarchive
putWeekGoal PUT /profiles/{profileId}/week-goal body
listShares GET /shares query
createShare POST /shares body
previewShare POST /shares/preview body
previewShareSource POST /shares/preview-source body
saveShare POST /shares/save body
revokeShare DELETE /shares/{shareId}
listTemplates GET /templates query
deleteOwnTemplate DELETE /templates/{templateId} query
putOwnTemplate PUT /templates/{templateId} body query
uploadPdf POST /uploads/pdf file query
extractPhoto POST /uploads/photo-extract file
listWorkouts GET /workouts query
deleteWorkout DELETE /workouts/{workoutId}
getWorkout GET /workouts/{workoutId}
putWorkout PUT /workouts/{workoutId} body
putWorkoutCoachNote PUT /workouts/{workoutId}/coach-note body
copyWorkout POST /workouts/{workoutId}/copy body
takeWorkoutLead POST /workouts/{workoutId}/lead
getPulse GET /workouts/{workoutId}/pulse
putPulse PUT /workouts/{workoutId}/pulse body
resumeWorkout POST /workouts/{workoutId}/resume query
revertWorkoutToPlan POST /workouts/{workoutId}/revert-to-plan
lookAtProfileInvite GET /profile-invites/{code}
apkInfo GET /updates/apk
downloadApk GET /download/Vandelorix.apk
manifest GET /updates/manifest
asset GET /updates/assets/{runtimeVersion}/{folder}/{path}`;

const upperFirst = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);

const realFetch = globalThis.fetch;
afterAll(() => void (globalThis.fetch = realFetch));

test('every operation takes ids, body, query and options, and sends each in its place', async () => {
  await setAuthToken('stored');
  const sent: unknown[] = [];
  globalThis.fetch = async (url, { method, headers, body } = {}) => {
    const authorization = new Headers(headers).get('authorization');
    const written = body instanceof FormData ? [...body.keys()] : body;
    sent.push([method, url, written, authorization]);
    return Response.json({});
  };
  const all = operations as unknown as Record<string, (...args: unknown[]) => unknown>;
  const options = { headers: { authorization: 'Bearer own' }, method: 'HEAD' };
  const names: string[] = [];
  for (const row of TAKES.trim().split('\n')) {
    const [first = '', method = '', path = '', ...takes] = row.split(' ');
    const words = [...path.split(/[/.{}-]+/), method.toLowerCase()].map(upperFirst);
    const name = first + words.join('');
    names.push(name);

    const ids = (path.match(/\{/g) ?? []).map((_, at) => `id${at}`);
    const body = takes.includes('body') ? [{ b: 1 }] : [];
    const file = takes.includes('file') ? [{ file: new Blob(['x']) }] : [];
    const query = takes.includes('query') ? [{ q: 1 }] : [];
    await all[name]?.(...ids, ...body, ...file, ...query, options);

    const filled = ids.reduce((left, id) => left.replace(/\{\w+\}/, id), path);
    const url = filled + (query.length > 0 ? '?q=1' : '');
    const written = body.length > 0 ? '{"b":1}' : file.length > 0 ? ['file'] : undefined;
    expect([name, sent.pop()]).toEqual([name, [method, apiBaseUrl + url, written, 'Bearer own']]);
    expect(all[`get${upperFirst(name)}Url`]?.(...ids, ...query)).toBe(url);
  }
  const made = Object.keys(all).filter(name => !/(Get|Post|Put|Patch|Delete)Url$/.test(name));
  expect(made.sort()).toEqual(names.sort());
});
