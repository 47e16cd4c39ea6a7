import type { ProgramRef, WorkoutTemplate } from '@/records/templateTypes';
import type { MainGoal } from '@/records/workoutRecords';
import { READY_TEMPLATES } from '@/training-data/library/readyTemplates';
import { PROGRAM_DAYS, PROGRAM_WARM_UP } from '@/training-data/library/tenDayProgram';

const PROGRAM: Omit<ProgramRef, 'position'> = {
  id: 'fullbody10',
  name: 'Fullbody 10 дней',
  note: 'Вес можно корректировать, сохраняя повторы. Перед каждым блоком — разминочный подход',
};

export const FULLBODY_10: WorkoutTemplate[] = PROGRAM_DAYS.map((day, at) => ({
  id: `${PROGRAM.id}-${at + 1}`,
  name: `Тренировка ${at + 1}`,
  focus: day.focus,
  goal: null,
  program: { ...PROGRAM, position: at + 1 },
  split: 'full',
  level: 'mid',
  exercises: [PROGRAM_WARM_UP, ...day.exercises],
}));

/** The library until the server's list is known; the server makes its own templates from it too. */
export const BUILTIN_SETS: WorkoutTemplate[] = [...READY_TEMPLATES, ...FULLBODY_10];

export const goalLabels: Readonly<Record<string, string>> = {
  strength: 'Сила',
  mass: 'Масса',
  tone: 'Тонус и выносливость',
  home: 'Дома без железа',
  cardio: 'Кардио',
};

export const GOAL_ORDER: readonly string[] = ['strength', 'mass', 'tone', 'home', 'cardio'];

export const MAIN_GOAL_SECTIONS: Readonly<Record<MainGoal, readonly string[]>> = {
  strength: ['strength'],
  muscle: ['mass'],
  fat_loss: ['tone', 'cardio'],
};

/** A chip without splits shows every template. */
export const splitChips: readonly {
  id: string;
  label: string;
  splits: readonly WorkoutTemplate['split'][] | null;
}[] = [
  { id: 'all', label: 'Все', splits: null },
  { id: 'full', label: 'Всё тело', splits: ['full'] },
  { id: 'upper_lower', label: 'Верх / низ', splits: ['upper', 'lower'] },
  { id: 'ppl', label: 'Push / Pull / Legs', splits: ['push', 'pull', 'legs'] },
  { id: 'cardio', label: 'Кардио', splits: ['cardio'] },
];

export const templateOwner = (template: WorkoutTemplate): 'system' | 'own' | 'assigned' =>
  template.owner ?? 'system';

/** A goal that the app doesn't know yet makes a section without a label. */
export function sectionOf({
  program,
  goal,
}: WorkoutTemplate): { key: string; label: string | null } | null {
  if (program) return { key: `program:${program.id}`, label: program.name };
  return goal ? { key: goal, label: goalLabels[goal] ?? null } : null;
}

export function goalOrder(mainGoal: MainGoal | null | undefined): string[] {
  const first = mainGoal ? MAIN_GOAL_SECTIONS[mainGoal] : [];
  return [...first, ...GOAL_ORDER.filter(section => !first.includes(section))];
}

export const findTemplate = (
  id: string,
  templates: readonly WorkoutTemplate[] = BUILTIN_SETS,
): WorkoutTemplate | null => templates.find(template => template.id === id) ?? null;

/** The exercises of the templates, each once. */
export const templateSlugs = (templates: readonly WorkoutTemplate[] = BUILTIN_SETS): string[] => [
  ...new Set(templates.flatMap(template => template.exercises.map(item => item.slug))),
];
