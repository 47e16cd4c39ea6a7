import { substringIndexOf } from '@/training-data/workout/substringIndexOf';

const asLines = (text: string) => `\n${text}\n`;

/**
 * Merges `text`, which somebody has written, into `present`, which others have made of the same text
 * meanwhile. `seen`: all that he may have found or left there, also by a request without an answer. Only
 * that is replaced; what others have written stays.
 */
export function mergedText(text: string, seen: readonly string[], present: string): string {
  const whole = asLines(present);
  const known = [text, ...seen]
    .filter(one => one !== '')
    .sort((a, b) => b.length - a.length)
    .find(one => substringIndexOf(asLines(one), whole) >= 0);
  if (known === undefined) return joinedLines(text, seen, present);
  const at = substringIndexOf(asLines(known), whole);
  // The rest may hold more of what the writer has found, and has kept in his text or not.
  const found = new Set(seen.flatMap(linesOf));
  const othersOf = (rest: string) => linesOf(rest).filter(line => line === '' || !found.has(line));
  const above = othersOf(whole.slice(1, at));
  const below = othersOf(whole.slice(at + known.length + 2, -1));
  return [...above, ...linesOf(text), ...below].join('\n');
}

/** Joins line by line what was changed in several places of the same text. */
function joinedLines(text: string, seen: readonly string[], present: string): string {
  const [own, there] = [linesOf(text), linesOf(present)];
  /** In how many of the texts seen each line stood. */
  const times = new Map<string, number>();
  for (const line of [...own, ...there]) times.set(line, 0);
  for (const one of seen) {
    for (const line of new Set(linesOf(one))) {
      const before = times.get(line);
      if (before !== undefined) times.set(line, before + 1);
    }
  }
  // A line that stood in all that was seen has been changed or removed by others since.
  const isOld = (line: string) => seen.length > 0 && times.get(line) === seen.length;
  const [written, standing] = [new Set(own), new Set(there)];
  const added = own.filter(line => !standing.has(line) && !isOld(line));
  const isRemoved = (line: string) => line !== '' && !written.has(line) && times.get(line) !== 0;
  const at = there.findIndex(isRemoved);
  const joined = there.toSpliced(at < 0 ? there.length : at, 0, ...added);
  return joined.filter(line => !isRemoved(line)).join('\n');
}

const linesOf = (text: string) => (text === '' ? [] : text.split('\n'));
