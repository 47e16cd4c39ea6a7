import { joinedText } from '@/training-data/workout/joinedText';

import type { Body } from '../base/checks';

/** The app sends 50 at most; each one costs the server a search. */
const MOST_SEEN = 100;

/** `text`, joined with what its writer hasn't seen of `present`; older apps don't tell, and replace it. */
export function besideOthers({ seen }: Body, text: string, present: string | null | undefined) {
  if (!Array.isArray(seen)) return text;
  const isText = (one: unknown) => typeof one === 'string';
  return joinedText(text, seen.filter(isText).slice(-MOST_SEEN), present ?? '');
}
