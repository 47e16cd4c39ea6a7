import type { ExperienceLevel, GoalDefault, MainGoal } from '@/records/workoutRecords';

export const GOAL_DEFAULTS: Readonly<Record<MainGoal | 'none', GoalDefault>> = {
  strength: { level: 'heavy', reps: 5 },
  muscle: { level: 'medium', reps: 10 },
  fat_loss: { level: 'light', reps: 15 },
  none: { level: 'medium', reps: 10 },
};

/** Beginners learn the lifts before they load them. */
export const NOVICE_STRENGTH: GoalDefault = { level: 'medium', reps: 8 };

/** Where a new exercise starts. */
export const goalDefault = (
  mainGoal: MainGoal | null | undefined,
  experience: ExperienceLevel | null | undefined,
): GoalDefault =>
  mainGoal === 'strength' && experience === 'new'
    ? NOVICE_STRENGTH
    : GOAL_DEFAULTS[mainGoal ?? 'none'];
