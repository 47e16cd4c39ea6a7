import { LONGEST } from '@/foundation/language/longest';
import { joinedText } from '@/training-data/workout/joinedText';

import type { Body } from '../base/checks';
import { tooLong } from '../base/refusal';

/** The app sends 50 at most; each one costs the server a search. */
const MOST_SEEN = 100;
/** That are read in all searches together. */
const MOST_CHARACTERS = 500_000;

/** As many as there is room for; the app names the one first that the server had. */
function textsIn(seen: readonly unknown[], present: string): string[] {
  let room = MOST_CHARACTERS;
  const texts = seen.slice(0, MOST_SEEN).filter(one => typeof one === 'string');
  return texts.filter(one => {
    room -= one.length + present.length;
    return room >= 0;
  });
}

/** `text`, joined with what its writer hasn't seen of `present`; older apps don't tell, and replace it. */
export function besideOthers({ seen }: Body, text: string, before: string | null | undefined) {
  if (!Array.isArray(seen)) return text;
  const present = before ?? '';
  const joined = joinedText(text, textsIn(seen, present), present);
  return joined.length > LONGEST.joinedNotes ? tooLong(LONGEST.joinedNotes) : joined;
}
