import * as server from '@/api/operations';
import { FILE_TIMEOUT_MS, type RequestOptions } from '@/api/transport';
import { filePart } from '@/platform/filePart';
import type { ManualMeasurement, UploadFile } from '@/records/accountRecords';
import type { Registration } from '@/records/operationTypes';

const bearer = (token: string) => ({ headers: { Authorization: `Bearer ${token}` } });

const uploading = (token: string) => ({ ...bearer(token), timeoutMs: FILE_TIMEOUT_MS });

/** Not every picker tells the name and the type. */
const partOf = ({ uri, name, mimeType }: UploadFile, usualName: string, usualType: string) =>
  filePart({ uri, name: name || usualName, mimeType: mimeType || usualType });

/** Calls on the account, its diaries and their body data that name their token themselves. */
export const apiClient = {
  login: (email: string, password: string) => server.authLoginAuthLoginPost({ email, password }),

  register(
    display_name: string,
    email: string,
    password: string,
    create_self_profile: boolean,
    invite_code?: string | null,
  ) {
    const body: Registration = { create_self_profile, display_name, email, password };
    if (invite_code) body.invite_code = invite_code;
    return server.authRegisterAuthRegisterPost(body);
  },

  /** `token` is the one-time token of the set-up link. */
  setupPassword: (token: string, password: string) =>
    server.authSetupPasswordAuthSetupPasswordPost({ password, token }),

  session: (token: string) => server.authSessionAuthSessionGet(bearer(token)),

  logout: (token: string) => server.authLogoutAuthLogoutPost(bearer(token)),

  changePassword: (token: string, current_password: string, new_password: string) =>
    server.authChangePasswordAuthChangePasswordPost(
      { current_password, new_password },
      bearer(token),
    ),

  updateMe: (token: string, body: { display_name: string }) =>
    server.authUpdateMeAuthMePatch(body, bearer(token)),

  createProfile: (token: string, body: { display_name: string }) =>
    server.createProfileProfilesPost(body, bearer(token)),

  createSelfProfile: (token: string, body: object = {}) =>
    server.createSelfProfileProfilesSelfPost(body, bearer(token)),

  measurements: (token: string, profile_id: string) =>
    server.listMeasurementsMeasurementsGet({ profile_id }, bearer(token)),

  segments: (token: string, measurementId: string) =>
    server.getMeasurementSegmentsMeasurementsMeasurementIdSegmentsGet(measurementId, bearer(token)),

  createManualMeasurement: (token: string, body: ManualMeasurement, options?: RequestOptions) =>
    server.createManualMeasurementMeasurementsManualPost(body, { ...options, ...bearer(token) }),

  deleteMeasurement: (token: string, measurementId: string) =>
    server.deleteMeasurementMeasurementsMeasurementIdDelete(measurementId, bearer(token)),

  restoreMeasurement: (token: string, measurementId: string) =>
    server.restoreMeasurementMeasurementsMeasurementIdRestorePost(measurementId, bearer(token)),

  profileAccess: (token: string, profileId: string) =>
    server.listProfileAccessProfilesProfileIdAccessGet(profileId, bearer(token)),

  profileInvites: (token: string, profileId: string) =>
    server.listProfileInvitesProfilesProfileIdInviteCodesGet(profileId, bearer(token)),

  createProfileInvite: (token: string, profileId: string, relationship = 'self', role = 'owner') =>
    server.createProfileInviteProfilesProfileIdInviteCodesPost(
      profileId,
      { expires_in_days: 14, relationship, role },
      bearer(token),
    ),

  lookAtInvite: (code: string) => server.lookAtProfileInviteProfileInvitesCodeGet(code),

  redeemInvite: (token: string, code: string) =>
    server.redeemProfileInviteProfileInvitesRedeemPost({ code }, bearer(token)),

  deleteProfileAccess: (token: string, profileId: string, userId: string) =>
    server.deleteProfileAccessProfilesProfileIdAccessTargetUserIdDelete(
      profileId,
      userId,
      bearer(token),
    ),

  archiveProfile: (token: string, profileId: string) =>
    server.archiveProfileProfilesProfileIdArchivePost(profileId, bearer(token)),

  unarchiveProfile: (token: string, profileId: string) =>
    server.unarchiveProfileProfilesProfileIdUnarchivePost(profileId, bearer(token)),

  uploadPdf: async (token: string, profile_id: string, picked: UploadFile) => {
    const file = await partOf(picked, 'upload.pdf', 'application/pdf');
    return server.uploadPdfUploadsPdfPost({ file }, { profile_id }, uploading(token));
  },

  extractPhoto: async (token: string, picked: UploadFile) => {
    const file = await partOf(picked, 'photo.jpg', 'image/jpeg');
    return server.extractPhotoUploadsPhotoExtractPost({ file }, uploading(token));
  },
};
