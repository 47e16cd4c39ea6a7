/*
 * Turns the days that muscles still need into what the user sees: area lists, a sentence and the
 * colours of a body figure. readinessOf sets the thresholds for areas and muscles alike, and
 * readinessFills works from a finished summary. tiredMuscles goes back to the rows, as it needs
 * the number of days.
 */
import { listText } from '@/foundation/language/russian';
import type { RecoveryRow } from '@/training-data/recovery';

type Readiness = 'ready' | 'almost' | 'loaded';

/**
 * `fresh` and `resting` hold the displayed names of areas, whereas `muscles` is keyed by the
 * muscle identifiers of the rows.
 */
export interface RecoverySummary {
  fresh: string[];
  resting: string[];
  muscles: Map<string, Readiness>;
  label: string;
}

/**
 * The order here is the order of the names within each list and sentence.
 */
const AREAS: readonly (readonly [name: string, muscles: readonly string[]])[] = [
  ['спина', ['upper_back', 'lats', 'lower_back', 'traps']],
  ['грудь', ['chest']],
  ['плечи', ['front_delts', 'side_delts', 'rear_delts']],
  ['руки', ['biceps', 'triceps', 'forearms']],
  ['ноги', ['glutes', 'quads', 'hamstrings', 'adductors', 'abductors', 'calves']],
  ['пресс', ['abs', 'obliques']],
];

export function readinessOf(left: number): Readiness {
  if (left <= 0) return 'ready';
  return left === 1 ? 'almost' : 'loaded';
}

/** Body areas by readiness; an area is as ready as its most tired muscle. */
export function recoverySummary(rows: readonly RecoveryRow[]): RecoverySummary {
  const areas: Record<Readiness, string[]> = { ready: [], almost: [], loaded: [] };
  for (const [name, muscles] of AREAS) {
    const left = rows.filter(row => muscles.includes(row.muscle)).map(row => row.left);
    // The 0 makes an area without rows ready; Math.max of nothing would be -Infinity. Back muscles
    // with 0, 1 and 3 days left make the whole back loaded.
    areas[readinessOf(Math.max(0, ...left))].push(name);
  }
  const sentences = [
    ['Готовы', areas.ready],
    ['Почти готовы', areas.almost],
    ['Восстанавливаются', areas.loaded],
  ] as const;
  return {
    fresh: areas.ready,
    resting: [...areas.almost, ...areas.loaded],
    muscles: new Map(rows.map(row => [row.muscle, readinessOf(row.left)])),
    label: sentences
      .filter(([, names]) => names.length > 0)
      .map(([word, names]) => `${word}: ${listText(names)}.`)
      .join(' '),
  };
}

/** Colours of a body figure: of the listed muscles, or of the tired ones on a ready body. */
export function readinessFills(
  summary: RecoverySummary,
  colourOf: (readiness: Readiness) => string,
  muscles?: readonly string[] | null,
): Map<string, string> {
  // An empty list counts as given and colours nothing. A listed muscle without a row is ready.
  if (muscles) {
    return new Map(
      muscles.map(muscle => [muscle, colourOf(summary.muscles.get(muscle) ?? 'ready')]),
    );
  }
  const tired = [...summary.muscles].filter(([, readiness]) => readiness !== 'ready');
  return new Map([
    ['full_body', colourOf('ready')],
    ...tired.map(([muscle, readiness]) => [muscle, colourOf(readiness)] as const),
  ]);
}

/** Muscles that still rest so many days from today. */
export function tiredMuscles(rows: readonly RecoveryRow[], daysAhead = 0): Set<string> {
  // A muscle with 1 day left is tired today but not for a plan of tomorrow.
  return new Set(rows.filter(row => row.left > daysAhead).map(row => row.muscle));
}
