import { phoneCopies } from '@/foundation/store/phoneCopyStore';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { AuthSession, Measurement, SegmentReading } from '@/records/accountRecords';

const SESSION_KEY = 'vandelorix.session.v1';
const PROFILE_PREFIX = 'vandelorix.profile-data.v1.';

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

/** None of them rejects. */
export interface SessionCaches {
  loadSessionCache: () => Promise<SessionCache | null>;
  saveSessionCache: (session: AuthSession, profileId: string | null) => Promise<void>;
  clearSessionCache: () => Promise<void>;
  loadProfileData: (profileId: string) => Promise<ProfileDataCache | null>;
  saveProfileData: (profileId: string, data: ProfileDataCache) => Promise<void>;
}

/** The last session and the body data of every opened diary: for the start and for times without a server. */
export function createSessionCaches(disk: Disk): SessionCaches {
  const profiles = phoneCopies<ProfileDataCache>(disk, PROFILE_PREFIX);
  const sessions = phoneCopies<SessionCache>(disk, SESSION_KEY);

  return {
    loadSessionCache: () => sessions.read(''),

    saveSessionCache({ token: _secret, ...session }, profileId) {
      return sessions.write('', { session, profileId });
    },

    async clearSessionCache() {
      try {
        const keys = await disk.keys();
        const diaries = keys.filter(key => key.startsWith(PROFILE_PREFIX));
        await disk.removeMany([SESSION_KEY, ...diaries]);
      } catch {
        // Signing out goes on without a working disk.
      }
    },

    loadProfileData: profileId => profiles.read(profileId),
    saveProfileData: (profileId, data) => profiles.write(profileId, data),
  };
}

export const {
  loadSessionCache,
  saveSessionCache,
  clearSessionCache,
  loadProfileData,
  saveProfileData,
} = createSessionCaches(phoneDisk);
