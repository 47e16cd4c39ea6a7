import type { SearchIndex, SearchPhrase } from '@/exercises/search/searchIndex';
import { stem } from '@/foundation/language/searchText';

/**
 * The muscles that a query asks for: it names them, perhaps with equipment, and nothing else.
 * "плечи штанга" does, "ноги в висе" doesn't.
 */
export function meantMuscles(index: SearchIndex, tokens: readonly string[]): ReadonlySet<string> {
  const asked = tokens.map(stem);
  const stemsOf = ({ words }: SearchPhrase) => words.map(word => index.stems[word] ?? '');
  const equipment = [...index.equipment.values()]
    .flat()
    .map(stemsOf)
    .filter(words => words.every(word => asked.includes(word)))
    .flat();
  const rest = asked.filter(word => !equipment.includes(word)).join(' ');
  const names = (phrase: SearchPhrase) => stemsOf(phrase).join(' ') === rest;
  return new Set([...index.muscles].flatMap(([id, phrases]) => (phrases.some(names) ? id : [])));
}
