type BodyRegion = 'torso' | 'arms' | 'legs' | 'all';

interface MuscleFilter {
  id: string;
  label: string;
  muscles: readonly string[];
  region: BodyRegion;
}

/** Screens list muscles in this order. */
export const muscleLabels: Readonly<Record<string, string>> = {
  chest: 'Грудь',
  upper_back: 'Верх\u00A0спины',
  lats: 'Широчайшие',
  lower_back: 'Поясница',
  traps: 'Трапеции',
  front_delts: 'Передние\u00A0дельты',
  side_delts: 'Средние\u00A0дельты',
  rear_delts: 'Задние\u00A0дельты',
  biceps: 'Бицепс',
  triceps: 'Трицепс',
  forearms: 'Предплечья',
  abs: 'Пресс',
  obliques: 'Косые',
  glutes: 'Ягодицы',
  quads: 'Квадрицепсы',
  hamstrings: 'Бицепс\u00A0бедра',
  adductors: 'Приводящие',
  abductors: 'Отводящие',
  calves: 'Икры',
  full_body: 'Всё\u00A0тело',
  cardio: 'Кардио',
};

export const equipmentLabels: Readonly<Record<string, string>> = {
  barbell: 'Штанга',
  dumbbell: 'Гантели',
  kettlebell: 'Гиря',
  machine: 'Тренажёр',
  cable: 'Блок',
  smith: 'Смит',
  bodyweight: 'Свой\u00A0вес',
  band: 'Резина',
  ez_bar: 'EZ-гриф',
  trap_bar: 'Трэп-гриф',
  other: 'Другое',
};

/** Every muscle belongs to exactly one chip. */
export const muscleFilters: readonly MuscleFilter[] = [
  { id: 'chest', label: 'Грудь', muscles: ['chest'], region: 'torso' },
  {
    id: 'back',
    label: 'Спина',
    muscles: ['upper_back', 'lats', 'lower_back', 'traps'],
    region: 'torso',
  },
  {
    id: 'legs',
    label: 'Ноги',
    muscles: ['quads', 'hamstrings', 'adductors', 'abductors', 'calves'],
    region: 'legs',
  },
  { id: 'glutes', label: 'Ягодицы', muscles: ['glutes'], region: 'legs' },
  {
    id: 'shoulders',
    label: 'Плечи',
    muscles: ['front_delts', 'side_delts', 'rear_delts'],
    region: 'arms',
  },
  { id: 'arms', label: 'Руки', muscles: ['biceps', 'triceps', 'forearms'], region: 'arms' },
  { id: 'core', label: 'Пресс', muscles: ['abs', 'obliques'], region: 'torso' },
  { id: 'cardio', label: 'Кардио', muscles: ['cardio', 'full_body'], region: 'all' },
];

export const regionOf = (muscle: string): BodyRegion =>
  muscleFilters.find(filter => filter.muscles.includes(muscle))?.region ?? 'all';

type Word = string | null | undefined;

export function isCardio(kind: Word): boolean {
  return kind === 'time' || kind === 'distance_time';
}

export function usesWeight(kind: Word): boolean {
  return kind === 'weight_reps' || kind === 'weighted_bodyweight' || kind === 'assisted_bodyweight';
}

export function usesReps(kind: Word): boolean {
  return !isCardio(kind);
}

/** An own key only: a code that the server sends must not reach the object's inherited members. */
function labelIn(labels: Readonly<Record<string, string>>, key: Word): string {
  return (key && Object.hasOwn(labels, key) && labels[key]) || '';
}

export function equipmentText(exercise: { equipment?: Word; kind?: Word }): string {
  if (exercise.equipment === 'bodyweight') {
    if (exercise.kind === 'weighted_bodyweight') return 'Свой\u00A0вес + отягощение';
    if (exercise.kind === 'assisted_bodyweight') return 'Свой\u00A0вес − противовес';
  }
  return labelIn(equipmentLabels, exercise.equipment);
}

interface Muscles {
  primary_muscle?: Word;
  secondary_muscles?: readonly string[] | null;
}

/** The muscles to name under an exercise, the primary one first. */
export function captionMuscles(exercise: Muscles): string[] {
  const primary = exercise.primary_muscle;
  if (primary === 'cardio') return ['cardio'];
  const others = (exercise.secondary_muscles ?? []).filter(muscle => muscle !== 'cardio');
  return [...new Set(primary ? [primary, ...others] : others)];
}

export function exerciseMeta(exercise: Muscles & { equipment?: Word; kind?: Word }): string {
  const muscles = captionMuscles(exercise)
    .slice(0, 3)
    .map(muscle => labelIn(muscleLabels, muscle))
    .filter(Boolean);
  return `${muscles.join(', ')} · ${equipmentText(exercise)}`;
}
