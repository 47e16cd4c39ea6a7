import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { mergedText } from '@/training-data/workout/mergedText';

import type { Body } from '../base/checks';
import { refuseLongText } from '../base/refusal';

/** The app sends 50 at most; each one costs the server a search. */
const MAX_SEEN = 100;
/** Characters that all searches may read. */
const MAX_CHARACTERS = 500_000;

/** As many as there is room for. The app names first what the server had. */
function textsIn(seen: readonly unknown[], present: string): string[] {
  let room = MAX_CHARACTERS;
  const texts = seen.slice(0, MAX_SEEN).filter(one => typeof one === 'string');
  return texts.filter(one => {
    room -= one.length + present.length;
    return room >= 0;
  });
}

/** `text`, joined with what its writer hasn't seen of `present`; older apps don't tell, and replace it. */
export function mergedNoteWithStored(
  { seen }: Body,
  text: string,
  before: string | null | undefined,
) {
  if (!Array.isArray(seen)) return text;
  const present = before ?? '';
  const joined = mergedText(text, textsIn(seen, present), present);
  return joined.length > MAX_LENGTH.joinedNotes ? refuseLongText(MAX_LENGTH.joinedNotes) : joined;
}
