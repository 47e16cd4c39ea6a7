import { plural } from '@/foundation/language/russian';
import type {
  EquipmentItem,
  ExperienceLevel,
  GoalId,
  MainGoal,
  TrainingPreferences,
} from '@/records/workoutRecords';
import {
  daysPerWeekFromGoal,
  equipmentFromApi,
  experienceFromApi,
  goalOptions,
  knownEquipment,
  mainGoalOf,
  normalizeDays,
  normalizeGoals,
  type OnboardingAnswers,
  presetLabel,
} from '@/training-data/goals/questionnaire';
import { goalLabels } from '@/training-data/library/builtinSets';

/** What a first week is built from. */
export interface WeekAnswers {
  /** The main one first. */
  goals: GoalId[];
  mainGoal: MainGoal | null;
  experience: ExperienceLevel | null;
  /** Null sets no limit; an empty list means body weight only. */
  equipment: EquipmentItem[] | null;
  /** 1 to 5. */
  perWeek: number;
  /** Monday is 1; may be empty. */
  days: number[];
}

const USUAL_PER_WEEK = 3;

const EXPERIENCE_WORDS: Readonly<Record<ExperienceLevel, string>> = {
  new: 'начинаю',
  mid: 'есть опыт',
  pro: 'давно',
};

/** An answer just given wins over the saved preference, an empty list too. */
export function weekAnswers(
  saved: Partial<TrainingPreferences> | null,
  given: OnboardingAnswers = {},
): WeekAnswers {
  const goals = normalizeGoals(given.goals ?? saved?.goals);
  return {
    goals,
    mainGoal: mainGoalOf(goals),
    experience: given.experience ?? experienceFromApi(saved?.experience),
    equipment: given.equipment ? knownEquipment(given.equipment) : savedEquipment(saved),
    perWeek: daysPerWeekFromGoal(given.weekGoal ?? saved?.days_per_week ?? USUAL_PER_WEEK),
    days: normalizeDays(given.trainingDays ?? saved?.training_days),
  };
}

/** The server's empty list means that nobody has answered. */
function savedEquipment(saved: Partial<TrainingPreferences> | null): EquipmentItem[] | null {
  return saved?.equipment?.length ? equipmentFromApi(saved.equipment) : null;
}

/** "сила, зал, есть опыт, 3 раза в неделю" */
export const answersLine = (answers: WeekAnswers): string =>
  [goalWord(answers), equipmentAndExperienceText(answers), perWeekText(answers)]
    .filter(Boolean)
    .join(', ');

/** What the user has to train with, and for how long he has trained. */
export const equipmentAndExperienceText = ({ equipment, experience }: WeekAnswers): string =>
  [equipment && equipmentWord(equipment), experience && EXPERIENCE_WORDS[experience]]
    .filter(Boolean)
    .join(', ');

const goalWord = ({ goals }: WeekAnswers) =>
  goalOptions.find(({ id }) => id === goals[0])?.short.toLowerCase();

const equipmentWord = (equipment: EquipmentItem[]) =>
  presetLabel(equipment)?.toLowerCase() ?? 'своё снаряжение';

const perWeekText = ({ perWeek }: WeekAnswers) =>
  perWeek >= 5 ? '5+ раз в неделю' : `${perWeek} ${plural(perWeek, 'раз', 'раза', 'раз')} в неделю`;

export const sectionLabel = (section: string): string =>
  section === 'tone' ? 'Тонус' : (goalLabels[section] ?? section);
