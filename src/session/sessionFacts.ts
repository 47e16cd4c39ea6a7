import type {
  AuthSession,
  Measurement,
  Profile,
  ProfileAccessEntry,
  ProfileInvite,
  SegmentReading,
} from '@/records/accountRecords';
import type { SessionState } from '@/session/sessionTypes';

/** What the session service knows; everything else that screens read follows from it. */
export interface SessionFacts extends BodyFacts {
  token: string | null;
  /** The sign-in that the token belongs to. */
  signIn: number;
  session: AuthSession | null;
  /** The selected diary. */
  profileId: string | null;
  loading: boolean;
  offline: boolean;
  refreshing: boolean;
  busy: boolean;
  error: string;
  notice: string;
}

/** The selected diary's body data. */
interface BodyFacts {
  bodyLoaded: boolean;
  measurements: Measurement[];
  segments: SegmentReading[];
  profileAccess: ProfileAccessEntry[];
  profileInvites: ProfileInvite[];
  /** Null stands for the latest one. */
  selectedMeasurementId: string | null;
}

export const NO_BODY: BodyFacts = {
  bodyLoaded: false,
  measurements: [],
  segments: [],
  profileAccess: [],
  profileInvites: [],
  selectedMeasurementId: null,
};

export const SIGNED_OUT = {
  ...NO_BODY,
  token: null,
  session: null,
  profileId: null,
  offline: false,
};

export const AT_START: SessionFacts = {
  ...SIGNED_OUT,
  signIn: 0,
  loading: true,
  refreshing: false,
  busy: false,
  error: '',
  notice: '',
};

/**
 * As long as the session is the same, the lists of diaries are taken from `before`, so that their
 * readers are not redrawn.
 */
export function sessionState(
  facts: SessionFacts,
  before?: { facts: SessionFacts; state: SessionState },
): SessionState {
  const diaries = facts.session?.profiles ?? [];
  const kept = before?.facts.session === facts.session ? before?.state : undefined;
  const selectedProfile = diaries.find(profile => profile.id === facts.profileId) ?? null;

  const body = facts.bodyLoaded ? facts : NO_BODY;
  const { measurements, segments, profileAccess, profileInvites } = body;
  const selectedId = body.selectedMeasurementId;
  const latest = measurements.at(-1) ?? null;
  const selectedMeasurement = measurements.find(({ id }) => id === selectedId) ?? latest;
  const position = selectedMeasurement ? measurements.indexOf(selectedMeasurement) : 0;

  const { token, session, loading, offline, refreshing, busy, error, notice } = facts;
  return {
    token,
    session,
    profiles: kept?.profiles ?? diaries.filter(profile => !profile.archived_at),
    archivedProfiles: kept?.archivedProfiles ?? diaries.filter(profile => profile.archived_at),
    selectedProfile,
    canEdit: selectedProfile?.role === 'owner' || selectedProfile?.role === 'editor',
    bodyLoaded: facts.bodyLoaded,
    measurements,
    segments,
    profileAccess,
    profileInvites,
    latest,
    selectedMeasurement,
    previousMeasurement: measurements[position - 1] ?? null,
    loading,
    offline,
    refreshing,
    busy,
    error,
    notice,
  };
}

/** The wanted diary, else the first one; archived ones are never chosen. */
export function pickProfile(session: AuthSession, wantedId?: string | null): Profile | null {
  const open = session.profiles.filter(profile => !profile.archived_at);
  return open.find(profile => profile.id === wantedId) ?? open[0] ?? null;
}

/** Measurements of one day keep their order. */
export function byDay(measurements: Measurement[]): Measurement[] {
  return [...measurements].sort((a, b) => {
    if (a.measured_on === b.measured_on) return 0;
    return a.measured_on < b.measured_on ? -1 : 1;
  });
}

/** Gives the old record when the new one is equal, so that nothing is redrawn. */
export function sameOr<T>(old: T | null, read: T): T {
  return old && JSON.stringify(old) === JSON.stringify(read) ? old : read;
}
