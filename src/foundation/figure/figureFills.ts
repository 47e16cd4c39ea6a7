import { intensityBars } from '@/foundation/theme/intensityLook';
import type { Palette } from '@/foundation/theme/palettes';
import type { CatalogExercise, IntensityLevel } from '@/records/workoutRecords';

/** Colour by muscle key; an empty one counts as none. */
export type FigureFills = Record<string, string>;

/** "hero" for the dark-blue cards of the workout home. */
type FigureLook = 'page' | 'hero';

interface LoadEntry {
  groups: readonly string[];
  level: IntensityLevel;
}

export function loadColor(
  level: string | null | undefined,
  colors: Palette,
  look: FigureLook = 'page',
): string {
  const hero = look === 'hero';
  if (level === 'heavy') return hero ? colors.heroLoadHeavy : colors.loadHeavy;
  if (level === 'medium') return hero ? colors.heroLoadAlmost : colors.loadAlmost;
  return hero ? colors.heroLoadReady : colors.loadReady;
}

export function readinessColor(
  value: string | null | undefined,
  colors: Palette,
  look: FigureLook = 'page',
): string {
  const level = value === 'loaded' ? 'heavy' : value === 'almost' ? 'medium' : 'light';
  return loadColor(level, colors, look);
}

/** A muscle takes the heaviest of the levels that are given for it. */
export function loadFills(
  entries: readonly LoadEntry[],
  colors: Palette,
  look: FigureLook = 'page',
): FigureFills {
  const levels = new Map<string, IntensityLevel>();
  for (const { groups, level } of entries) {
    for (const group of groups) {
      const known = levels.get(group);
      if (!known || intensityBars(level) > intensityBars(known)) levels.set(group, level);
    }
  }
  return Object.fromEntries(
    [...levels].map(([group, level]) => [group, loadColor(level, colors, look)]),
  );
}

export function workedFills(groups: readonly string[], color: string): FigureFills {
  return Object.fromEntries(groups.map(group => [group, color]));
}

export function exerciseFills(
  exercise: Pick<CatalogExercise, 'primary_muscle' | 'secondary_muscles'>,
  colors: Palette,
): FigureFills {
  const primary = exercise.primary_muscle;
  if (primary === 'cardio' || primary === 'full_body') return { [primary]: colors.muscleTarget };
  const others = (exercise.secondary_muscles ?? []).filter(muscle => muscle !== 'cardio');
  return { ...workedFills(others, colors.muscleTargetSoft), [primary]: colors.muscleTarget };
}

/** A text that is equal for fills with the same colours, even if the maps were made anew. */
export function fillsKey(fills: FigureFills | null | undefined): string {
  const known = fills ?? {};
  return Object.keys(known)
    .sort()
    .map(group => (known[group] ? `${group}:${known[group]};` : ''))
    .join('');
}

/** The line colours of a page: on a dark ground its panels stand out without an edge. */
export function pageLines(
  colors: Palette,
  themeName: string,
): { divider: string; dash: string; edge: string } {
  if (themeName === 'dark' && colors.panel !== colors.background) {
    return { divider: colors.panelSoft, dash: colors.border, edge: 'transparent' };
  }
  return { divider: colors.border, dash: colors.controlBorder, edge: colors.border };
}
