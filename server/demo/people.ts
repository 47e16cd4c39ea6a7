import { dayKey, startOfWeek } from '@/foundation/language/days';

import { addUser } from '../account/accounts';
import { addMember, addOwnDiary } from '../account/diaries';
import {
  storeTrainingPreferences,
  type StoredTrainingPreferences,
  trainingPreferencesOf,
  withWeekGoal,
} from '../account/trainingPreferences';
import { daysAgo, type PastDatabase } from './past';

export interface Person {
  userId: string;
  profileId: string;
  /** The maxima as a share of a trained man's; missing for whoever has never trained. */
  strength?: number;
}

/** Makes accounts with their own diaries; all of them have one password. */
export type RegisterPerson = (
  email: string,
  name: string,
  ago: number,
  strength?: number,
) => Person;

export const personRegistrar =
  (past: PastDatabase, password: string): RegisterPerson =>
  (email, name, ago, strength) => {
    past.travelTo(daysAgo(past, ago));
    const userId = addUser(past, email, name, password);
    return { userId, profileId: addOwnDiary(past, userId, name), strength };
  };

/** Stores answers to the questionnaire of the first start. */
export function answerQuestionnaire(
  past: PastDatabase,
  { profileId }: Pick<Person, 'profileId'>,
  gender: 'male' | 'female',
  days: number,
  answers: Partial<StoredTrainingPreferences> = {},
) {
  const kept: StoredTrainingPreferences = {
    ...trainingPreferencesOf(past, profileId),
    experience: 'intermediate',
    main_goal: 'muscle',
    equipment: ['full_gym'],
    onboarding_completed: true,
    ...answers,
  };
  const monday = dayKey(startOfWeek(past.now()));
  past.run('UPDATE profiles SET gender = ? WHERE id = ?', gender, profileId);
  storeTrainingPreferences(past, profileId, withWeekGoal(kept, days, monday));
}

export function addCoachMember(
  past: PastDatabase,
  { profileId }: Person,
  coachId: string,
  role = 'editor',
) {
  addMember(past, profileId, coachId, 'coach', role);
}

export function markHints(past: PastDatabase, { userId }: Person, keys: string[]) {
  const shown = JSON.stringify(keys);
  past.run('INSERT INTO hints (user_id, disabled, shown) VALUES (?, 0, ?)', userId, shown);
}

export function addCoachNote(past: PastDatabase, profileId: string, coachId: string, note: string) {
  past.run('INSERT INTO coach_notes VALUES (?, ?, ?)', profileId, coachId, note);
}

/** The coach has looked at every done workout but the newest `unseen`. */
export function markViewed(past: PastDatabase, profileId: string, coachId: string, unseen = 0) {
  past.run(
    `INSERT INTO viewed SELECT id, ? FROM workouts WHERE profile_id = ? AND status = 'done'
     ORDER BY moment DESC LIMIT -1 OFFSET ?`,
    coachId,
    profileId,
    unseen,
  );
}
