import type { ProgramCard, SetCardModel, SetLibrary } from '@/sets/library/setLibrary';

/** What a wide screen shows beside the list. */
export type LibrarySelection =
  | { kind: 'set'; id: string }
  | { kind: 'program'; id: string }
  /** One workout of a program; the list then shows that program. */
  | { kind: 'workout'; program: string; id: string };

interface LibraryLists {
  coach: readonly SetCardModel[];
  own: readonly SetCardModel[];
  programs: readonly ProgramCard[];
  library: SetLibrary;
}

/** What stands at the top of the list, as far as somebody has made it for this user. */
export function firstSelection({
  coach,
  own,
  programs,
  library,
}: LibraryLists): LibrarySelection | null {
  const personal = coach[0] ?? own[0];
  if (personal) return { kind: 'set', id: personal.template.id };
  if (programs[0]) return { kind: 'program', id: programs[0].program.id };
  const first = library.sections[0]?.cards[0];
  return first ? { kind: 'set', id: first.template.id } : null;
}
