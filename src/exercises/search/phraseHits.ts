import type { SearchPhrase, TokenMatch } from '@/exercises/search/searchIndex';
import { MATCH_FORM, MATCH_SUBSTRING, NO_MATCH } from '@/exercises/search/wordMatch';

/** The best phrase for one query word. */
export interface PhraseHit {
  quality: number;
  phrase: SearchPhrase;
  /** True when the query names the whole phrase. */
  covers: boolean;
}

/** A match in the middle of a word doesn't count for a phrase. */
function codeOf({ quality }: TokenMatch, word: number): number {
  const code = quality[word] ?? NO_MATCH;
  return code === MATCH_SUBSTRING ? NO_MATCH : code;
}

/** How many words of the phrase the query lacks; null when too many or, in a long phrase, the first. */
function missedWords(
  { words }: SearchPhrase,
  matches: readonly TokenMatch[],
  begun: boolean,
): number | null {
  const allowed = begun ? words.length : words.length > 2 ? 1 : 0;
  let missed = 0;
  for (const [at, word] of words.entries()) {
    if (matches.some(match => codeOf(match, word) > NO_MATCH)) continue;
    missed += 1;
    if (at === 0 || missed > allowed) return null;
  }
  return missed;
}

/**
 * For each query word its best phrase of the list. With `begun`, the first word of a phrase is
 * enough.
 */
export function phraseHits(
  phrases: readonly SearchPhrase[],
  matches: readonly TokenMatch[],
  begun = false,
): (PhraseHit | undefined)[] {
  const hits: (PhraseHit | undefined)[] = matches.map(() => undefined);
  for (const phrase of phrases) {
    const missed = missedWords(phrase, matches, begun);
    if (missed === null) continue;
    const codes = matches.map(match => Math.max(...phrase.words.map(word => codeOf(match, word))));
    const covers = missed === 0 && codes.every(code => code >= MATCH_FORM);
    codes.forEach((quality, at) => {
      const known = hits[at] ?? { quality: NO_MATCH, covers: true };
      const isBetter =
        quality > known.quality || (quality === known.quality && covers && !known.covers);
      if (isBetter) hits[at] = { quality, phrase, covers };
    });
  }
  return hits;
}
