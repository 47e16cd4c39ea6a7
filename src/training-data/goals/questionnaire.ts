import { round } from '@/foundation/language/round';
import { plural, typo } from '@/foundation/language/russian';
import type { Gender } from '@/records/accountRecords';
import type {
  EquipmentItem,
  ExperienceLevel,
  GoalId,
  TrainingPreferences,
  MainGoal,
  PreferencesPayload,
} from '@/records/workoutRecords';

/** What the questionnaire has learnt so far; a skipped question leaves its field out. */
export interface OnboardingAnswers {
  role?: 'self' | 'coached' | 'coach';
  gender?: Gender;
  bodySource?: 'pdf' | 'photo' | 'manual';
  /** Null takes back what was answered before. */
  heightCm?: number | null;
  /** As the height. */
  weightKg?: number | null;
  /** The day on which the weight was typed. */
  weighedOn?: string;
  /** The texts in the fields for height and weight that the user hasn't confirmed yet. */
  typed?: { height?: string; weight?: string };
  experience?: ExperienceLevel;
  goals?: string[];
  /** 2 to 5; 5 stands for "5+". */
  weekGoal?: number;
  /** Monday is 1. */
  trainingDays?: number[];
  equipment?: string[];
}

export const STEP_COUNT = 7;

export const stepRoutes = {
  role: '/onboarding/role',
  sex: '/onboarding/sex',
  body: '/onboarding/body',
  experience: '/onboarding/experience',
  goal: '/onboarding/goal',
  week: '/onboarding/week',
  equipment: '/onboarding/equipment',
  done: '/onboarding/done',
} as const;

export const roleOptions = [
  { id: 'self', title: 'Самостоятельно', hint: 'Выбираю готовые тренировки или составляю свои.' },
  {
    id: 'coached',
    title: 'Меня ведёт тренер',
    hint: 'Получаю план от тренера и записываю подходы.',
  },
  {
    id: 'coach',
    title: 'Я тренер',
    hint: 'Назначаю тренировки и слежу за результатами спортсменов.',
  },
] as const;

export const sexOptions = [
  { id: 'male', title: 'Мужской' },
  { id: 'female', title: 'Женский' },
] as const;

export const experienceOptions = [
  {
    id: 'new',
    title: 'Только начинаю',
    hint: typo('Меньше полугода.'),
    summary: 'меньше полугода',
  },
  {
    id: 'mid',
    title: 'Есть опыт',
    hint: typo('От полугода до двух лет.'),
    summary: 'от полугода до двух лет',
  },
  { id: 'pro', title: 'Давно', hint: typo('Больше двух лет.'), summary: 'больше двух лет' },
] as const;

export const goalOptions: readonly { id: GoalId; label: string; short: string }[] = [
  { id: 'muscle', label: 'Набрать мышечную массу', short: 'Масса' },
  { id: 'strength', label: 'Стать сильнее', short: 'Сила' },
  { id: 'fat_loss', label: 'Снизить вес', short: 'Похудение' },
  { id: 'fitness', label: 'Поддерживать форму', short: 'Форма' },
  { id: 'sport', label: 'Улучшить результаты в другом виде спорта', short: 'Спорт' },
];

export const weekdays = [
  { n: 1, short: 'пн', full: 'понедельник' },
  { n: 2, short: 'вт', full: 'вторник' },
  { n: 3, short: 'ср', full: 'среда' },
  { n: 4, short: 'чт', full: 'четверг' },
  { n: 5, short: 'пт', full: 'пятница' },
  { n: 6, short: 'сб', full: 'суббота' },
  { n: 7, short: 'вс', full: 'воскресенье' },
] as const;

export const weekOptions = [
  { n: 2, label: '2', hint: 'спокойно' },
  { n: 3, label: '3', hint: 'обычно' },
  { n: 4, label: '4', hint: 'плотно' },
  { n: 5, label: '5+', hint: 'много' },
] as const;

export const equipmentItems: readonly { id: EquipmentItem; label: string }[] = [
  { id: 'barbell', label: 'Штанга' },
  { id: 'dumbbell', label: 'Гантели' },
  { id: 'machine', label: 'Тренажёры' },
  { id: 'cable', label: 'Блоки' },
  { id: 'pullup', label: 'Турник' },
  { id: 'kettlebell', label: 'Гири' },
  { id: 'band', label: 'Резинки' },
];

interface EquipmentPreset {
  id: 'gym' | 'home' | 'none';
  label: string;
  items: readonly EquipmentItem[];
  api: readonly string[];
  /** How older saves wrote the same choice. */
  legacyApi?: readonly string[];
}

/** What most people have; offered until somebody says otherwise. */
export const GYM_EQUIPMENT: readonly EquipmentItem[] = [
  'barbell',
  'dumbbell',
  'machine',
  'cable',
  'pullup',
];

export const equipmentPresets: readonly EquipmentPreset[] = [
  { id: 'gym', label: 'Зал', items: GYM_EQUIPMENT, api: ['full_gym'] },
  {
    id: 'home',
    label: 'Дома',
    items: ['dumbbell', 'pullup', 'band'],
    api: ['dumbbell', 'bodyweight', 'band'],
    legacyApi: ['dumbbell', 'bodyweight'],
  },
  { id: 'none', label: 'Свой вес', items: [], api: ['bodyweight'] },
];

const EQUIPMENT_API: Readonly<Record<EquipmentItem, string>> = {
  barbell: 'barbell',
  dumbbell: 'dumbbell',
  machine: 'machine',
  cable: 'cable',
  pullup: 'bodyweight',
  kettlebell: 'kettlebell',
  band: 'band',
};

const API_EQUIPMENT: ReadonlyMap<string, readonly EquipmentItem[]> = new Map([
  ['full_gym', GYM_EQUIPMENT],
  ['pullup', ['pullup']],
  ...equipmentItems.map(({ id }) => [EQUIPMENT_API[id], [id]] as const),
]);

const EXPERIENCE_API: Readonly<Record<ExperienceLevel, string>> = {
  new: 'novice',
  mid: 'intermediate',
  pro: 'advanced',
};

export const EXPERIENCE_WORDS: Readonly<Record<ExperienceLevel, string>> = {
  new: 'новичок',
  mid: 'есть опыт',
  pro: 'давно',
};

/** Centimetres. */
export const HEIGHT_RANGE = { min: 80, max: 250 } as const;
/** Kilograms. */
export const WEIGHT_RANGE = { min: 20, max: 350 } as const;

type List<T = string> = readonly T[] | null | undefined;

export const isMainGoal = (goal: string): goal is MainGoal =>
  goal === 'muscle' || goal === 'strength' || goal === 'fat_loss';

export const mainGoalOf = (goals: List): MainGoal | null => goals?.find(isMainGoal) ?? null;

/** One main goal at most, then the additional ones, always in the same order. */
export function normalizeGoals(goals: List): GoalId[] {
  const main = mainGoalOf(goals);
  const additional = (['fitness', 'sport'] as const).filter(goal => goals?.includes(goal));
  return main ? [main, ...additional] : additional;
}

export function goalsSummary(goals: List): string | null {
  const known = normalizeGoals(goals);
  const chosen = known.flatMap(id => goalOptions.find(option => option.id === id) ?? []);
  const [first, ...others] = chosen;
  if (!first) return null;
  if (others.length === 0) return first.label;
  const rest = others.map(option => option.short.toLowerCase()).join(', ');
  return `${first.short}${isMainGoal(first.id) ? ' + ' : ', '}${rest}`;
}

export function normalizeDays(days: List<number>): number[] {
  return weekdays.map(day => day.n).filter(n => days?.includes(n));
}

/** "пн, ср, пт" */
export function daysSummary(days: List<number>): string | null {
  const chosen = normalizeDays(days);
  const names = weekdays.filter(day => chosen.includes(day.n)).map(day => day.short);
  return names.join(', ') || null;
}

export const goalForDays = (weekGoal: number, days: readonly number[]): number =>
  days.length >= 2 ? Math.min(5, days.length) : weekGoal;

export function knownEquipment(items: readonly string[]): EquipmentItem[] {
  const known = items.flatMap(item => equipmentItems.find(option => option.id === item)?.id ?? []);
  return [...new Set(known)];
}

const sameSet = (a: readonly string[], b: readonly string[]) =>
  a.length === b.length && a.every(item => b.includes(item));

const presetOf = (items: readonly string[]) => {
  const known = knownEquipment(items);
  return equipmentPresets.find(preset => sameSet(preset.items, known));
};

export const matchingPreset = (items: readonly string[]): EquipmentPreset['id'] | null =>
  presetOf(items)?.id ?? null;

export const presetLabel = (items: readonly string[]): string | undefined => presetOf(items)?.label;

export function equipmentToApi(items: readonly string[]): string[] {
  const preset = presetOf(items);
  if (preset) return [...preset.api];
  const known = knownEquipment(items);
  const tokens = known.map(item => EQUIPMENT_API[item]);
  // Alone, "bodyweight" may also mean that there is no bar.
  return sameSet(equipmentFromApi(tokens), known) ? tokens : [...tokens, 'pullup'];
}

export function equipmentFromApi(tokens: readonly string[]): EquipmentItem[] {
  const preset = equipmentPresets.find(
    ({ api, legacyApi }) => sameSet(api, tokens) || (legacyApi && sameSet(legacyApi, tokens)),
  );
  if (preset) return [...preset.items];
  return [...new Set(tokens.flatMap(token => API_EQUIPMENT.get(token) ?? []))];
}

export function experienceFromApi(word: string | null | undefined): ExperienceLevel | null {
  if (word === 'novice' || word === 'beginner') return 'new';
  if (word === 'intermediate') return 'mid';
  return word === 'advanced' || word === 'competitive' ? 'pro' : null;
}

export const daysPerWeekFromGoal = (goal: number): number =>
  Math.min(5, Math.max(1, Math.round(goal)));

/** An answer wins over the current value, field by field. */
export function buildPreferences(
  current: Partial<TrainingPreferences>,
  answers: OnboardingAnswers,
  completed: boolean,
): PreferencesPayload {
  const goals = normalizeGoals(answers.goals ?? current.goals);
  const main = mainGoalOf(goals);
  return {
    experience: answers.experience
      ? EXPERIENCE_API[answers.experience]
      : (current.experience ?? null),
    main_goal: main,
    goals: goals.filter(goal => goal !== main),
    equipment: answers.equipment ? equipmentToApi(answers.equipment) : (current.equipment ?? []),
    ...(answers.weekGoal != null && { days_per_week: daysPerWeekFromGoal(answers.weekGoal) }),
    ...(answers.trainingDays && { training_days: normalizeDays(answers.trainingDays) }),
    focus_muscles: current.focus_muscles ?? [],
    onboarding_completed: completed || Boolean(current.onboarding_completed),
  };
}

export const formatDecimal = (value: number): string => String(round(value, 1)).replace('.', ',');

export const trainingsWord = (n: number): string =>
  plural(n, 'тренировка', 'тренировки', 'тренировок');
