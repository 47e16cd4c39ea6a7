import { parseStored } from '@/foundation/store/storedValue';
import type { TrainingPreferences } from '@/records/workoutRecords';
import { appSource, createPreferenceCopies } from '@/training-data/goals/preferenceCopiesStore';

export interface ProfileGoals {
  /** The main goal among them. */
  goals: string[];
  /** The server's word. */
  experience?: string | null;
}

/** Earlier versions stored the bare list of goals. */
function readGoals(text: string | null): ProfileGoals | null {
  const stored = parseStored(text) as Partial<ProfileGoals> | string[] | null;
  if (Array.isArray(stored)) return { goals: stored };
  if (typeof stored !== 'object' || !stored) return null;
  const goals = Array.isArray(stored.goals) ? stored.goals : [];
  return { goals, experience: stored.experience ?? undefined };
}

/** Goals and experience of the diaries; the last answer counts. */
export const createProfileGoals = (source = appSource) =>
  createPreferenceCopies<ProfileGoals>(
    {
      key: 'vandelorix.profile-goals.v1.',
      stored: readGoals,
      of: ({ goals, experience }) => ({ goals: goals ?? [], experience: experience ?? undefined }),
      renews: true,
      dropsLate: false,
    },
    source,
  );

export const profileGoals = createProfileGoals();

export const rememberProfileGoals = (profileId: string, preferences: TrainingPreferences): void =>
  profileGoals.remember(profileId, preferences);
