import { dayKey } from '@/foundation/language/days';
import { addDays } from '@/foundation/language/planDays';
import type { Split, WorkoutTemplate } from '@/records/templateTypes';
import type { CatalogExercise, EquipmentItem, UserFit, MainGoal } from '@/records/workoutRecords';
import { templateOwner } from '@/training-data/library/builtinSets';
import { fitsUser } from '@/training-data/library/equipmentFit';
import { resolveTemplate } from '@/training-data/library/templateResolution';

export interface FirstWeekInput {
  /** The library. */
  templates: readonly WorkoutTemplate[];
  bySlug: ReadonlyMap<string, CatalogExercise>;
  fit: UserFit;
  mainGoal: MainGoal | null;
  /** 1 to 5. */
  perWeek: number;
  /** Chosen weekdays, Monday 1; may be empty. */
  days: readonly number[];
  today: Date;
  /** The user's own choice of sets. */
  pick?: readonly WorkoutTemplate[] | null;
}

interface FirstWeekSlot {
  day: string;
  template: WorkoutTemplate;
  /** Names the set, not the day. */
  letter: string;
}

export interface FirstWeekPlan {
  /** The sets trained in turn. */
  rotation: WorkoutTemplate[];
  slots: FirstWeekSlot[];
  section: string;
  goalSection: string;
  /** The main goal's own section had nothing that fits. */
  fallback: boolean;
  daysChosen: boolean;
  picked: boolean;
}

export interface WeekChoice {
  sets: WorkoutTemplate[];
  title: string;
  sub: string;
}

export const GOAL_SECTION = {
  strength: 'strength',
  muscle: 'mass',
  fat_loss: 'tone',
  none: 'mass',
} as const satisfies Readonly<Record<MainGoal | 'none', string>>;

/** Sections tried in order. */
export const SECTION_FALLBACK: Readonly<Record<string, readonly string[]>> = {
  strength: ['strength', 'mass', 'tone', 'home'],
  mass: ['mass', 'tone', 'home'],
  tone: ['tone', 'home', 'mass'],
  home: ['home', 'mass'],
  cardio: ['mass', 'tone', 'home'],
};

const SPLIT_PAIRS: readonly (readonly Split[])[] = [
  ['upper', 'lower'],
  ['push', 'pull', 'legs'],
];

const WEEK_LETTERS = 'АБВГД';

/** Judges a built-in set whose exercises the catalogue does not all hold. */
export const BUILTIN_NEEDS: Readonly<Record<string, readonly EquipmentItem[] | undefined>> = {
  'strength-5x5': ['barbell'],
  'strength-deadlift-press': ['barbell', 'pullup'],
  'mass-push': ['barbell', 'dumbbell', 'cable'],
  'mass-pull': ['cable', 'barbell', 'dumbbell'],
  'mass-legs': ['barbell', 'machine'],
  'mass-upper': ['barbell', 'cable', 'dumbbell'],
  'mass-lower': ['barbell', 'machine'],
  'mass-machines-first': ['machine', 'cable'],
  'mass-dumbbell-full': ['dumbbell'],
  'tone-circuit': ['dumbbell'],
  'tone-arms-shoulders': ['dumbbell'],
  'tone-legs-glutes': ['dumbbell'],
  'home-bodyweight': [],
  'home-bar': ['pullup'],
  'cardio-core': ['machine'],
  'cardio-intervals-home': [],
};

export function splitFor(perWeek: number): Split[] {
  if (perWeek >= 5) return ['push', 'pull', 'legs'];
  return perWeek === 4 ? ['upper', 'lower'] : ['full'];
}

function fits(set: WorkoutTemplate, { bySlug, fit }: FirstWeekInput): boolean {
  const needs = BUILTIN_NEEDS[set.id];
  if (!needs || set.exercises.every(item => bySlug.has(item.slug))) {
    return fitsUser(resolveTemplate(set, bySlug), set.level, fit);
  }
  return fitsUser([], set.level, fit) && needs.every(need => fit.equipment?.includes(need) ?? true);
}

/** The sets that may fill a first week. */
export const candidates = (input: FirstWeekInput): WorkoutTemplate[] =>
  input.templates.filter(
    set =>
      templateOwner(set) === 'system' &&
      !set.program &&
      set.goal !== null &&
      set.goal !== 'cardio' &&
      fits(set, input),
  );

/** One set for each part of the split, or the section's full-body sets when a part is missing. */
export function sectionRotation(
  sets: readonly WorkoutTemplate[],
  section: string,
  perWeek: number,
): WorkoutTemplate[] {
  const inSection = sets.filter(set => set.goal === section);
  const parts = splitFor(perWeek).map(part => inSection.filter(set => set.split === part));
  if (parts.length > 1 && parts.every(part => part.length > 0)) {
    return parts.flatMap(part => part.slice(0, 1));
  }
  return inSection.filter(set => set.split === 'full');
}

/** A set with the partners that train the rest of the body. */
export function withPairs(
  set: WorkoutTemplate,
  sets: readonly WorkoutTemplate[],
): WorkoutTemplate[] {
  const pair = SPLIT_PAIRS.find(splits => splits.includes(set.split));
  const partner = (split: Split) =>
    sets.find(other => other.goal === set.goal && other.split === split) ?? [];
  const all = pair?.flatMap(split => (split === set.split ? set : partner(split)));
  return all && all.length === pair?.length ? all : [set];
}

/** From eight in the evening the week starts tomorrow. */
export function firstWeekStart(now: Date): Date {
  return addDays(now, now.getHours() >= 20 ? 1 : 0);
}

/** Day keys of the first week's workouts, spread evenly when no weekdays are chosen. */
export function weekDays(now: Date, perWeek: number, days: readonly number[]): string[] {
  const count = Math.min(7, Math.max(1, Math.round(perWeek)));
  const start = firstWeekStart(now);
  const week = Array.from({ length: 7 }, (_, at) => addDays(start, at));
  const spread = new Set(Array.from({ length: count }, (_, at) => Math.round((at * 7) / count)));
  const chosen = week.filter((day, at) =>
    days.length > 0 ? days.includes(day.getDay() || 7) : spread.has(at),
  );
  return chosen.slice(0, count).map(dayKey);
}

/** Null when nothing in the library fits the user. */
export function buildFirstWeek(input: FirstWeekInput): FirstWeekPlan | null {
  const { perWeek, days, today, pick } = input;
  const goalSection = GOAL_SECTION[input.mainGoal ?? 'none'];
  const picked = Boolean(pick?.length);
  const found = pick?.length
    ? { section: pick[0]?.goal ?? goalSection, rotation: [...pick] }
    : firstRotation(candidates(input), goalSection, perWeek);
  if (!found) return null;
  const { rotation, section } = found;
  const slots = weekDays(today, perWeek, days).flatMap((day, at) => {
    const turn = at % rotation.length;
    const template = rotation[turn];
    return template ? { day, template, letter: WEEK_LETTERS.charAt(turn) } : [];
  });
  return {
    rotation,
    slots,
    section,
    goalSection,
    fallback: !picked && section !== goalSection,
    daysChosen: days.length > 0,
    picked,
  };
}

function firstRotation(sets: readonly WorkoutTemplate[], goalSection: string, perWeek: number) {
  for (const section of SECTION_FALLBACK[goalSection] ?? []) {
    const rotation = sectionRotation(sets, section, perWeek);
    if (rotation.length > 0) return { section, rotation };
  }
  return null;
}

/** Other rotations to choose from: those of the main goal's section, then the rest, none twice. */
export function weekChoices(input: FirstWeekInput): { mine: WeekChoice[]; others: WeekChoice[] } {
  const sets = candidates(input);
  const section = GOAL_SECTION[input.mainGoal ?? 'none'];
  const rotation = sectionRotation(sets, section, input.perWeek);
  const seen = new Set<string>();
  const choices = (lists: WorkoutTemplate[][]) =>
    lists.flatMap(list => {
      const key = list.map(set => set.id).join('+');
      if (list.length === 0 || seen.has(key)) return [];
      seen.add(key);
      return choiceOf(list);
    });
  const paired = (mine: boolean) =>
    sets.filter(set => (set.goal === section) === mine).map(set => withPairs(set, sets));
  return {
    mine: choices([...(rotation.length > 1 ? [rotation] : []), ...paired(true)]),
    others: choices(paired(false)),
  };
}

const choiceOf = (sets: WorkoutTemplate[]): WeekChoice => ({
  sets,
  title: sets.map(set => set.name).join(sets.length === 2 ? ' и ' : ', '),
  sub: sets.length > 1 ? 'по очереди' : 'каждый раз',
});
