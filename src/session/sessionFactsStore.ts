import type { AuthTokenStorage } from '@/api/authTokenStorage';
import { isDeepEqual } from '@/foundation/store/isDeepEqual';
import { createStore } from '@/foundation/store/store';
import type { AuthSession, Measurement, Profile } from '@/records/accountRecords';
import type { SessionFacts, SessionState } from '@/session/sessionTypes';

const NO_BODY = {
  bodyLoaded: false,
  bodyError: '',
  measurements: [],
  segments: [],
  profileAccess: [],
  profileInvites: [],
  selectedMeasurementId: null,
} satisfies Partial<SessionFacts>;

export const SIGNED_OUT = {
  ...NO_BODY,
  token: null,
  session: null,
  profileId: null,
  sessionUnanswered: false,
  bodyUnanswered: false,
} satisfies Partial<SessionFacts>;

const AT_START: SessionFacts = {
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
function sessionState(facts: SessionFacts, before?: SessionState): SessionState {
  const { session, profileId, measurements, selectedMeasurementId } = facts;
  const { bodyLoaded, bodyError } = facts;
  const offline = facts.sessionUnanswered || facts.bodyUnanswered;
  const diaries = session?.profiles ?? [];
  const kept = before?.session === session ? before : null;
  const selectedProfile = diaries.find(profile => profile.id === profileId) ?? null;
  const latest = measurements.at(-1) ?? null;
  const selected = measurements.findIndex(({ id }) => id === selectedMeasurementId);
  const position = selected < 0 ? measurements.length - 1 : selected;
  return {
    ...facts,
    offline,
    profiles: kept?.profiles ?? diaries.filter(profile => !profile.archived_at),
    archivedProfiles: kept?.archivedProfiles ?? diaries.filter(profile => profile.archived_at),
    selectedProfile,
    canEdit: selectedProfile?.role === 'owner' || selectedProfile?.role === 'editor',
    bodyIsComing: !bodyLoaded && !offline && bodyError === '',
    latest,
    selectedMeasurement: measurements[position] ?? null,
    previousMeasurement: measurements[position - 1] ?? null,
  };
}

/** The account for which something was started. What ends after another sign-in or a sign-out is dropped. */
export interface AccountToken {
  token: string;
  isCurrent: () => boolean;
}

export type SessionFactsStore = ReturnType<typeof createSessionFacts>;

export function createSessionFacts(signInNumber: AuthTokenStorage['signInNumber']) {
  const { get, set, subscribe } = createStore(sessionState(AT_START));
  const change = (patch: Partial<SessionFacts>) =>
    set(now => sessionState({ ...now, ...patch }, now));
  return {
    get,
    subscribe,
    change,

    /** A newly selected diary starts without body data. */
    select(profileId: string | null, patch: Partial<SessionFacts> = {}) {
      change(profileId === get().profileId ? patch : { ...NO_BODY, ...patch, profileId });
    },

    account(): AccountToken | null {
      const { token, signIn } = get();
      const isCurrent = () => signInNumber() === signIn;
      return token && isCurrent() ? { token, isCurrent } : null;
    },
  };
}

/** The wanted diary, else the first one; archived ones are never chosen. */
export function pickProfile(session: AuthSession, wantedId?: string | null): Profile | null {
  const open = session.profiles.filter(profile => !profile.archived_at);
  return open.find(profile => profile.id === wantedId) ?? open[0] ?? null;
}

/** Measurements of one day keep their order. */
export function byDay(measurements: Measurement[]): Measurement[] {
  return [...measurements].sort((a, b) => a.measured_on.localeCompare(b.measured_on));
}

/** Gives the old record when the new one is equal, so that nothing is redrawn. */
export function reuseIfEqual<T>(old: T | null, read: T): T {
  return old && isDeepEqual(old, read) ? old : read;
}
