import { exercisesWord, lowerFirst, withUnit } from '@/foundation/language/russian';
import { normalizeSearchText } from '@/foundation/language/searchText';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { CatalogExercise, IntensityLevel, UserFit } from '@/records/workoutRecords';
import {
  type Program,
  type ProgramPlace,
  programPlace,
  type WorkoutHistoryRow,
  programsOf,
} from '@/sets/programs/programs';
import {
  GOAL_ORDER,
  goalLabels,
  sectionOf,
  splitChips,
  templateOwner,
} from '@/training-data/library/builtinSets';
import { fitsUser } from '@/training-data/library/equipmentFit';
import {
  resolveTemplate,
  type TemplateEntry,
  templateIntensity,
  templateMinutes,
  templateMuscles,
} from '@/training-data/library/templateResolution';
import { intensityLabels } from '@/training-data/trainingMath';

/** One set as the screens show it. */
export interface SetCardModel {
  template: WorkoutTemplate;
  entries: TemplateEntry[];
  intensity: IntensityLevel | null;
  minutes: number;
  /** Lines of the template, those without a catalogue exercise too. */
  count: number;
  primary: string[];
  secondary: string[];
  /** Not too hard for the user, who also has all the equipment for it. */
  fits: boolean;
}

export interface SetLibrary {
  sections: SetSection[];
  /** Left out because they don't fit. */
  others: SetCardModel[];
  shown: number;
  total: number;
}

interface SetSection {
  key: string;
  label: string | null;
  cards: SetCardModel[];
}

export interface ProgramCard {
  program: Program;
  /** Absent until the history is known. */
  place: ProgramPlace | undefined;
  /** The program's next workout. */
  next: SetCardModel | null;
  active: boolean;
}

type PlacedProgram = ProgramCard & { place: ProgramPlace };

type Cards = readonly SetCardModel[];

/** A library holds hundreds of templates and shows a few: what a card tells is worked out when it is first read. */
export function setCard(
  template: WorkoutTemplate,
  bySlug: ReadonlyMap<string, CatalogExercise>,
  fit: UserFit,
  oneRms: Readonly<Record<string, number>> = {},
): SetCardModel {
  const entries = once(() => resolveTemplate(template, bySlug, oneRms));
  const muscles = once(() => templateMuscles(entries()));
  const fits = once(() => fitsUser(entries(), template.level, fit));
  return {
    template,
    count: template.exercises.length,
    get entries() {
      return entries();
    },
    get intensity() {
      return templateIntensity(entries());
    },
    get minutes() {
      return templateMinutes(entries());
    },
    get primary() {
      return muscles().primary;
    },
    get secondary() {
      return muscles().secondary;
    },
    get fits() {
      return fits();
    },
  };
}

function once<T>(work: () => T): () => T {
  let answer: { value: T } | undefined;
  return () => (answer ??= { value: work() }).value;
}

/** "средняя · ~45 мин · 5 упражнений" */
export function cardMeta({ intensity, minutes, count }: SetCardModel): string {
  const level = intensity && intensityLabels[intensity].toLowerCase();
  const parts = [level, `~${withUnit(minutes, 'мин')}`, exercisesWord(count)];
  return parts.filter(Boolean).join(' · ');
}

export const inSentence = <T extends string | null | undefined>(text: T): T | string =>
  text && lowerFirst(text);

export function buildLibrary(
  cards: Cards,
  splitId: string,
  fitOnly: boolean,
  order: readonly string[] = GOAL_ORDER,
): SetLibrary {
  const splits = splitChips.find(chip => chip.id === splitId)?.splits;
  const split = cards.filter(card => !splits || splits.includes(card.template.split));
  const shown = split.filter(card => !fitOnly || card.fits);

  const labels = new Map<string, string | null>(
    order.map(goal => [goal, goalLabels[goal] ?? null]),
  );
  for (const { template } of cards) {
    const section = sectionOf(template);
    if (section && !labels.has(section.key)) labels.set(section.key, section.label);
  }
  const sections = [...labels].map(([key, label]) => ({
    key,
    label,
    cards: shown.filter(card => sectionOf(card.template)?.key === key),
  }));
  return {
    sections: sections.filter(section => section.cards.length > 0),
    others: split.filter(card => fitOnly && !card.fits),
    shown: shown.length,
    total: split.length,
  };
}

const ownedBy = (cards: Cards, owner: ReturnType<typeof templateOwner>) =>
  cards.filter(({ template }) => !template.program && templateOwner(template) === owner);

export const goalLibrary = (
  cards: Cards,
  splitId: string,
  fitOnly: boolean,
  order: readonly string[] = GOAL_ORDER,
): SetLibrary => buildLibrary(ownedBy(cards, 'system'), splitId, fitOnly, order);

export const ownSets = (cards: Cards): SetCardModel[] => ownedBy(cards, 'own');
export const coachSets = (cards: Cards): SetCardModel[] => ownedBy(cards, 'assigned');

export function byGoalOrder(cards: Cards, order: readonly string[]): SetCardModel[] {
  const rank = ({ template }: SetCardModel) => {
    const index = template.goal ? order.indexOf(template.goal) : -1;
    return index < 0 ? order.length : index;
  };
  return [...cards].sort((a, b) => rank(a) - rank(b));
}

/** Sets for muscles that have recovered, of different splits as far as there are enough. */
export function restedSets(
  cards: Cards,
  tired: ReadonlySet<string>,
  fitOnly: boolean,
  limit = 2,
): SetCardModel[] {
  const taken = new Map<string, SetCardModel>();
  const others: SetCardModel[] = [];
  for (const card of cards) {
    if (taken.size === limit) break;
    const { split } = card.template;
    // Of one split, more cards than the limit are never needed.
    if (taken.has(split) && others.length === limit) continue;
    if (fitOnly && !card.fits) continue;
    if (card.primary.some(muscle => tired.has(muscle))) continue;
    if (taken.has(split)) others.push(card);
    else taken.set(split, card);
  }
  return [...taken.values(), ...others].slice(0, limit);
}

/** Every word must occur in the template's name, its focus or its exercises. */
export function searchSets(cards: Cards, query: string, fitFirst: boolean): SetCardModel[] {
  const words = normalizeSearchText(query).split(' ').filter(Boolean);
  const found = cards.filter(({ template, entries }) => {
    if (words.length === 0) return true;
    const names = entries.flatMap(({ exercise }) => exercise?.name ?? []);
    const text = normalizeSearchText([template.name, template.focus, ...names].join(' '));
    return words.every(word => text.includes(word));
  });
  if (!fitFirst) return found;
  return [...found.filter(card => card.fits), ...found.filter(card => !card.fits)];
}

/** The active program stands first. */
export function programCards(
  cards: Cards,
  history: readonly WorkoutHistoryRow[] | undefined,
  activeId: string | null,
): ProgramCard[] {
  const all = programsOf(cards.map(card => card.template)).map(program => {
    const place = history && programPlace(program, history);
    const template = place && program.workouts[place.nextIndex];
    const next = cards.find(card => card.template === template) ?? null;
    return { program, place, next, active: program.id === activeId };
  });
  return [...all.filter(card => card.active), ...all.filter(card => !card.active)];
}

export function activeProgramCard(
  cards: Cards,
  history: readonly WorkoutHistoryRow[] | undefined,
  activeId: string | null,
): PlacedProgram | null {
  const ofActive = cards.filter(card => activeId && card.template.program?.id === activeId);
  const [card] = programCards(ofActive, history, activeId);
  return card?.place ? { ...card, place: card.place } : null;
}
