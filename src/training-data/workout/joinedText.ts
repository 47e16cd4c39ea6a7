import { withUnseen } from '@/training-data/workout/coachNote';

const asLines = (text: string) => `\n${text}\n`;

/**
 * What stands in a place after somebody has written `text` there, where `present` stands by now.
 * `seen`: all that he may have found or left there, also by a request without an answer. Only that is
 * replaced; what others have written stays.
 */
export function joinedText(text: string, seen: readonly string[], present: string): string {
  const known = [text, ...seen]
    .filter(one => one !== '' && asLines(present).includes(asLines(one)))
    .sort((a, b) => b.length - a.length)[0];
  if (known === undefined) return withUnseen(text || null, null, present || null) ?? '';
  const written = text ? asLines(text) : '\n';
  return asLines(present)
    .replace(asLines(known), () => written)
    .slice(1, -1);
}
