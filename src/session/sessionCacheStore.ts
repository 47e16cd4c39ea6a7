import { phoneCopies } from '@/foundation/store/phoneCopyStore';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { AuthSession, Measurement, SegmentReading } from '@/records/accountRecords';

const SESSION_KEY = 'vandelorix.session.v1';
export const PROFILE_DATA_KEY = 'vandelorix.profile-data.v1.';

export interface SessionCache {
  session: AuthSession;
  /** The selected diary. */
  profileId: string | null;
}

export interface ProfileDataCache {
  /** Ascending by day. */
  measurements: Measurement[];
  /** Of the selected measurement. */
  segments: SegmentReading[];
  selectedMeasurementId: string | null;
}

export type SessionCaches = ReturnType<typeof createSessionCaches>;

/**
 * The last session and the body data of every opened diary: for the start and for times without a
 * server. No call rejects.
 */
export function createSessionCaches(disk: Disk) {
  const profiles = phoneCopies<ProfileDataCache>(disk, PROFILE_DATA_KEY);
  const sessions = phoneCopies<SessionCache>(disk, SESSION_KEY);

  return {
    loadSessionCache: () => sessions.read(''),
    saveSessionCache: ({ token: _secret, ...session }: AuthSession, profileId: string | null) =>
      sessions.write('', { session, profileId }),
    clearSessionCache: async (): Promise<void> => {
      await Promise.all([sessions.remove(''), profiles.removeOthers('', new Set())]);
    },
    loadProfileData: (profileId: string) => profiles.read(profileId),
    saveProfileData: (profileId: string, data: ProfileDataCache) => profiles.write(profileId, data),
  };
}

export const {
  loadSessionCache,
  saveSessionCache,
  clearSessionCache,
  loadProfileData,
  saveProfileData,
} = createSessionCaches(phoneDisk);
