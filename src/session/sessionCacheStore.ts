import { createPhoneCache } from '@/foundation/store/phoneCacheStore';
import { hasRecordLists, isRecord, membersOf } from '@/foundation/store/storedValue';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { AuthSession, Measurement, SegmentReading } from '@/records/accountRecords';

const SESSION_KEY = 'vandelorix.session.v1';
const ENDED_KEY = 'vandelorix.session-ended.v1';
export const PROFILE_DATA_KEY = 'vandelorix.profile-data.v1.';
export const PHOTO_KEY = 'vandelorix.photo.v1.';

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

function isSession(stored: unknown): boolean {
  const { session } = membersOf(stored);
  const { user } = membersOf(session);
  return typeof membersOf(user).id === 'string' && hasRecordLists(session, 'profiles');
}

export type SessionCaches = ReturnType<typeof createSessionCaches>;

/**
 * The last session and the body data of every opened diary: for the start and for times without a
 * server. No call rejects.
 */
export function createSessionCaches(disk: Disk) {
  const profiles = createPhoneCache<ProfileDataCache>(disk, PROFILE_DATA_KEY, stored =>
    hasRecordLists(stored, 'measurements', 'segments'),
  );
  const photos = createPhoneCache(disk, PHOTO_KEY, isRecord);
  const sessions = createPhoneCache<SessionCache>(disk, SESSION_KEY, isSession);
  const ended = createPhoneCache<true>(disk, ENDED_KEY, stored => stored === true);

  return {
    onChangedElsewhere: disk.onChangedElsewhere,
    loadSessionCache: () => sessions.read(''),
    saveSessionCache: ({ token: _secret, ...session }: AuthSession, profileId: string | null) =>
      sessions.write('', { session, profileId }),
    /** `hasEnded`: the server has ended the session. That is noted first, because the app may end at any moment. */
    clearSessionCache: async (hasEnded = false): Promise<void> => {
      await (hasEnded ? ended.write('', true) : ended.remove(''));
      const none = new Set<string>();
      await Promise.all([
        sessions.remove(''),
        profiles.removeOthers('', none),
        photos.removeOthers('', none),
      ]);
    },
    /** For a phone without a token: nobody has signed out there. */
    hasLastSessionEnded: async (): Promise<boolean> =>
      (await ended.read('')) !== null || (await sessions.read('')) !== null,
    loadProfileData: (profileId: string) => profiles.read(profileId),
    saveProfileData: (profileId: string, data: ProfileDataCache) => profiles.write(profileId, data),
  };
}

export const {
  onChangedElsewhere,
  loadSessionCache,
  saveSessionCache,
  clearSessionCache,
  hasLastSessionEnded,
  loadProfileData,
  saveProfileData,
} = createSessionCaches(phoneDisk);
