import type { ProgramCard, SetCardModel, SetLibrary } from '@/sets/library/setLibrary';

/** One line of the library, from top to bottom. */
export type LibraryRow =
  | { kind: 'head' | 'goal'; key: string; title: string | null; count: number }
  | { kind: 'set'; key: string; card: SetCardModel }
  | { kind: 'program'; key: string; card: ProgramCard }
  | { kind: 'others'; key: string; count: number; open: boolean }
  | { kind: 'noOwn' | 'unlisted' | 'filters' | 'nothing'; key: string };

/** What a wide screen shows beside the list. */
export type LibrarySelection =
  | { kind: 'set' | 'program'; id: string }
  /** One workout of a program; the list then shows that program. */
  | { kind: 'workout'; program: string; id: string };

interface LibraryLists {
  coach: readonly SetCardModel[];
  own: readonly SetCardModel[];
  programs: readonly ProgramCard[];
  library: SetLibrary;
}

interface ListState {
  /** True once the diary's own sets are known. */
  isListed: boolean;
  /** The cards that don't fit the user are shown too. */
  othersOpen: boolean;
}

export function libraryRows(
  { coach, own, programs, library: { sections, others, total } }: LibraryLists,
  { isListed, othersOpen }: ListState,
): LibraryRow[] {
  const rows: LibraryRow[] = [];
  const head = (title: string, count: number) =>
    rows.push({ kind: 'head', key: title, title, count });
  const plain = (kind: 'noOwn' | 'unlisted' | 'filters' | 'nothing') =>
    rows.push({ kind, key: kind });
  const sets = (cards: readonly SetCardModel[]) => {
    for (const card of cards) rows.push({ kind: 'set', key: `set ${card.template.id}`, card });
  };

  if (coach.length > 0) head('От тренера', coach.length);
  sets(coach);
  if (isListed || own.length > 0) head('Мои', own.length);
  sets(own);
  if (own.length === 0) plain(isListed ? 'noOwn' : 'unlisted');
  if (programs.length > 0) head('Программы', programs.length);
  for (const card of programs) {
    rows.push({ kind: 'program', key: `program ${card.program.id}`, card });
  }
  head('По целям', total);
  plain('filters');
  for (const { key, label, cards } of sections) {
    rows.push({ kind: 'goal', key: `goal ${key}`, title: label, count: cards.length });
    sets(cards);
  }
  if (sections.length === 0 && others.length === 0) plain('nothing');
  if (others.length > 0) {
    rows.push({ kind: 'others', key: 'others', count: others.length, open: othersOpen });
  }
  if (othersOpen) sets(others);
  return rows;
}

/** What stands at the top of the list, as far as somebody has made it for this user. */
export function firstSelection({
  coach,
  own,
  programs,
  library,
}: LibraryLists): LibrarySelection | null {
  const personal = coach[0] ?? own[0];
  if (!personal && programs[0]) return { kind: 'program', id: programs[0].program.id };
  const card = personal ?? library.sections[0]?.cards[0];
  return card ? { kind: 'set', id: card.template.id } : null;
}
