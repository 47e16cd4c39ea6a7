import { choicesByName } from '@/exercises/nameOrder';
import {
  equipmentSynonyms,
  exerciseSynonyms,
  muscleSynonyms,
  wordAliases,
} from '@/exercises/search/searchWords';
import { MATCH_FORM, matchWords, NO_MATCH } from '@/exercises/search/wordMatch';
import { equipmentLabels, muscleLabels } from '@/foundation/language/exerciseWords';
import { normalizeSearchText, stem, textWords } from '@/foundation/language/searchText';
import type { CatalogExercise } from '@/records/workoutRecords';

/** Words stand as their ids, the positions in the index's `vocab`. */
export interface SearchPhrase {
  text: string;
  words: number[];
}

export interface SearchIndexEntry {
  exercise: CatalogExercise;
  name: number[];
  nameKey: string;
  /** The exercise's place in the order of names. */
  nameRank: number;
  synonyms: SearchPhrase[];
  primary: string;
  secondary: string[];
}

export interface SearchIndex {
  entries: SearchIndexEntry[];
  vocab: string[];
  stems: string[];
  /** For each word the words that mean the same. */
  aliases: number[][];
  muscles: Map<string, SearchPhrase[]>;
  equipment: Map<string, SearchPhrase[]>;
  cache: Map<string, TokenMatch>;
}

/** One query word against the whole vocabulary, a match code for each word. */
export interface TokenMatch {
  quality: Uint8Array;
  /** The best code that the query word has against an alias of the word. */
  alias: Uint8Array;
}

const MAX_CACHED_TOKENS = 200;

type Phrases = Readonly<Record<string, readonly string[]>>;

/**
 * Looks only at the table's own keys, because a slug such as "constructor" would find an inherited
 * member.
 */
const phrasesOf = (table: Phrases, key: string | null) =>
  (key && Object.hasOwn(table, key) && table[key]) || [];

function makeIndex(catalogue: readonly CatalogExercise[]): SearchIndex {
  const ids = new Map<string, number>();
  const idOf = (word: string) => {
    const id = ids.get(word) ?? ids.size;
    ids.set(word, id);
    return id;
  };
  const phrases = (texts: readonly string[]): SearchPhrase[] =>
    texts
      .map(text => ({ text, words: textWords(text).map(idOf) }))
      .filter(phrase => phrase.words.length > 0);
  const labelled = (labels: Readonly<Record<string, string>>, synonyms: Phrases) =>
    new Map(
      Object.entries(labels).map(([id, label]) => [
        id,
        phrases([label, ...phrasesOf(synonyms, id)]),
      ]),
    );

  const muscles = labelled(muscleLabels, muscleSynonyms);
  const equipment = labelled(equipmentLabels, equipmentSynonyms);
  const entries = choicesByName(catalogue).map((exercise, nameRank) => {
    const name = textWords(exercise.name);
    const primary = exercise.primary_muscle;
    return {
      exercise,
      name: name.map(idOf),
      nameKey: name.join(' '),
      nameRank,
      synonyms: phrases(phrasesOf(exerciseSynonyms, exercise.slug)),
      primary,
      secondary: (exercise.secondary_muscles ?? []).filter(muscle => muscle !== primary),
    };
  });
  const groups = wordAliases.map(group => group.map(word => idOf(normalizeSearchText(word))));

  const vocab = [...ids.keys()];
  const stems = vocab.map(stem);
  return {
    entries,
    vocab,
    stems,
    aliases: aliasesOf(stems, groups),
    muscles,
    equipment,
    cache: new Map(),
  };
}

/** Every form of a word shares the word's group: скамье gets what скамья has. */
function aliasesOf(stems: readonly string[], groups: readonly number[][]): number[][] {
  const aliases: number[][] = stems.map(() => []);
  for (const group of groups) {
    const groupStems = new Set(group.map(id => stems[id]));
    stems.forEach((wordStem, id) => {
      if (groupStems.has(wordStem)) aliases[id]?.push(...group.filter(other => other !== id));
    });
  }
  return aliases;
}

const indexes = new WeakMap<readonly CatalogExercise[], SearchIndex>();

/** Made once per list: the very same list gets the very same index. */
export function buildSearchIndex(catalogue: readonly CatalogExercise[]): SearchIndex {
  const index = indexes.get(catalogue) ?? makeIndex(catalogue);
  indexes.set(catalogue, index);
  return index;
}

export function matchToken(index: SearchIndex, token: string): TokenMatch {
  const known = index.cache.get(token);
  if (known) return known;
  const quality = matchWords(token, index.vocab, index.stems);
  const alias = new Uint8Array(quality.length);
  index.aliases.forEach((ids, word) => {
    if (ids.length === 0) return;
    const best = Math.max(...ids.map(id => quality[id] ?? NO_MATCH));
    if (best >= MATCH_FORM) alias[word] = best;
  });
  const match = { quality, alias };
  if (index.cache.size > MAX_CACHED_TOKENS) index.cache.clear();
  index.cache.set(token, match);
  return match;
}
