import { LONGEST } from '@/foundation/language/longest';
import { joinedText } from '@/training-data/workout/joinedText';

import type { Body } from '../base/checks';
import { tooLong } from '../base/refusal';

/** The app sends 50 at most; each one costs the server a search. */
const MOST_SEEN = 100;

/** `text`, joined with what its writer hasn't seen of `present`; older apps don't tell, and replace it. */
export function besideOthers({ seen }: Body, text: string, present: string | null | undefined) {
  if (!Array.isArray(seen)) return text;
  const isText = (one: unknown) => typeof one === 'string';
  const joined = joinedText(text, seen.filter(isText).slice(-MOST_SEEN), present ?? '');
  return joined.length > LONGEST.joinedNotes ? tooLong(LONGEST.joinedNotes) : joined;
}
