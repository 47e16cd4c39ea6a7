import { byName } from '@/exercises/nameOrder';
import {
  type RankedResult,
  rankExercises,
  type SearchOptions,
  type SearchResult,
} from '@/exercises/search/rankExercises';
import { buildSearchIndex } from '@/exercises/search/searchIndex';
import { fixLayout, textWords } from '@/foundation/language/searchText';
import type { CatalogExercise } from '@/records/workoutRecords';

interface DetailedSearch {
  results: SearchResult[];
  /** The text that was searched: the typed one, or the same keys on the other keyboard layout. */
  query: string;
  /** The query was typed on the other keyboard layout. */
  layoutFixed: boolean;
}

type Catalogue = readonly CatalogExercise[];

const MAX_NEAR = 6;
/** Keeps exercises that only a secondary muscle lets in below all the others. */
const GROUP_PENALTY = 1000;

const topScore = (results: readonly RankedResult[]) =>
  Math.max(-Infinity, ...results.map(({ score, group }) => score - group * GROUP_PENALTY));

const withoutGroup = ({ exercise, score, reasons }: RankedResult): SearchResult => ({
  exercise,
  score,
  reasons,
});

export function searchExercisesDetailed(
  catalogue: Catalogue,
  query: string,
  options: SearchOptions = {},
): DetailedSearch {
  const index = buildSearchIndex(catalogue);
  const converted = fixLayout(query);
  // The beginning of a synonym, such as "военный" for "военный жим", counts only when nothing else
  // is found.
  for (const begun of [false, true]) {
    const plain = rankExercises(index, query, options, begun);
    const other = converted === null ? [] : rankExercises(index, converted, options, begun);
    const layoutFixed = topScore(other) > topScore(plain);
    const results = (layoutFixed ? other : plain).map(withoutGroup);
    if (results.length > 0) {
      return { results, query: (layoutFixed && converted) || query, layoutFixed };
    }
  }
  return { results: [], query, layoutFixed: false };
}

export function searchExercises(
  catalogue: Catalogue,
  query: string,
  options: SearchOptions = {},
): SearchResult[] {
  return searchExercisesDetailed(catalogue, query, options).results;
}

/** An exercise that the muscle filter lets in only for a secondary muscle. */
export const isSecondaryFilterMatch = ({ reasons }: SearchResult): boolean =>
  reasons.some(reason => reason.type === 'secondary_muscle' && reason.via === 'filter');

const isMeant = ({ reasons }: SearchResult) =>
  reasons.some(
    reason => reason.type === 'name' || (reason.type === 'synonym' && reason.quality !== 'typo'),
  );

/** What the query finds with one of its words left out. */
export function searchNearExercises(
  catalogue: Catalogue,
  query: string,
  options: SearchOptions = {},
  limit = MAX_NEAR,
): SearchResult[] {
  const tokens = textWords(query);
  if (tokens.length < 2) return [];
  const best = new Map<string, SearchResult>();
  for (const left of tokens.keys()) {
    const others = tokens.filter((_, at) => at !== left).join(' ');
    for (const result of searchExercises(catalogue, others, options).filter(isMeant)) {
      const known = best.get(result.exercise.id);
      if (!known || result.score > known.score) best.set(result.exercise.id, result);
    }
  }
  return [...best.values()]
    .sort(
      (a, b) =>
        Number(isSecondaryFilterMatch(a)) - Number(isSecondaryFilterMatch(b)) ||
        b.score - a.score ||
        byName(a.exercise, b.exercise),
    )
    .slice(0, limit);
}
