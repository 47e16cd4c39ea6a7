import { withUnit } from '@/foundation/language/russian';
import type { Gender } from '@/records/accountRecords';
import type { TrainingPreferences } from '@/records/workoutRecords';
import {
  equipmentFromApi,
  experienceFromApi,
  experienceOptions,
  formatDecimal,
  goalsSummary,
  presetLabel,
  sexOptions,
} from '@/training-data/goals/questionnaire';

export type ProfilePart = 'goal' | 'experience' | 'equipment' | 'height' | 'sex';

export interface ProfileRow {
  part: ProfilePart;
  title: string;
  value: string;
}

/** Without values until the preferences are known. */
export function trainingRows(known: TrainingPreferences | null): ProfileRow[] {
  const level = experienceFromApi(known?.experience);
  const experience = experienceOptions.find(({ id }) => id === level)?.title;
  return [
    {
      part: 'goal',
      title: 'Цель',
      value: known ? (goalsSummary(known.goals) ?? 'Не указана') : '',
    },
    { part: 'experience', title: 'Опыт', value: known ? (experience ?? 'Не указан') : '' },
    {
      part: 'equipment',
      title: 'Оборудование',
      value: known ? equipmentLabel(known.equipment) : '',
    },
  ];
}

export function personalRows(gender: Gender | null, heightCm: number | null): ProfileRow[] {
  const sex = sexOptions.find(({ id }) => id === gender)?.title;
  const height = heightCm ? withUnit(formatDecimal(heightCm), 'см') : 'Не указан';
  return [
    { part: 'height', title: 'Рост', value: height },
    { part: 'sex', title: 'Пол', value: sex ?? 'Не указан' },
  ];
}

export function equipmentLabel(tokens: readonly string[] | null | undefined): string {
  if (!tokens?.length) return 'Не указано';
  return presetLabel(equipmentFromApi(tokens)) ?? 'Свой набор';
}
