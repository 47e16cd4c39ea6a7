import type { Profile } from '@/records/accountRecords';
import type { TrainingPreferences, UserFit } from '@/records/workoutRecords';
import {
  equipmentFromApi,
  EXPERIENCE_WORDS,
  experienceFromApi,
  presetLabel,
} from '@/training-data/goals/questionnaire';

/** What a diary's user can train with, and a label for it; null when neither part is known. */
export function fitFromPreferences(
  preferences: Pick<TrainingPreferences, 'equipment' | 'experience'> | null | undefined,
): { fit: UserFit; label: string | null } {
  const experience = experienceFromApi(preferences?.experience);
  // An empty list on the server means that nobody has asked yet: no limit.
  const equipment = preferences?.equipment?.length ? equipmentFromApi(preferences.equipment) : null;
  const parts = [
    equipment && (presetLabel(equipment) ?? 'Своё снаряжение'),
    experience && EXPERIENCE_WORDS[experience],
  ];
  return { fit: { equipment, experience }, label: parts.filter(Boolean).join(' · ') || null };
}

/** The account's own diary, if it may write there. */
export const findSelfProfile = (profiles: readonly Profile[]): Profile | null =>
  profiles.find(
    ({ relationship, role }) => relationship === 'self' && (role === 'owner' || role === 'editor'),
  ) ?? null;
