import type { ProgramCard, SetCardModel, SetLibrary } from '@/sets/library/setLibrary';

/** One line of the library, from top to bottom. */
export type LibraryRow =
  | { kind: 'head'; key: string; title: string; count: number }
  | { kind: 'set'; key: string; card: SetCardModel }
  | { kind: 'program'; key: string; card: ProgramCard }
  | { kind: 'goal'; key: string; label: string | null; count: number }
  | { kind: 'others'; key: string; count: number; open: boolean }
  | { kind: 'noOwn' | 'unlisted' | 'filters' | 'nothing'; key: string };

interface LibraryContent {
  /** True once the diary's own sets are known. */
  isListed: boolean;
  coach: readonly SetCardModel[];
  own: readonly SetCardModel[];
  programs: readonly ProgramCard[];
  library: SetLibrary;
  /** The cards that don't fit the user are shown too. */
  othersOpen: boolean;
}

export function libraryRows({
  isListed,
  coach,
  own,
  programs,
  library,
  othersOpen,
}: LibraryContent): LibraryRow[] {
  const { sections, others, total } = library;
  const nothing = sections.length === 0 && others.length === 0;
  return [
    ...(coach.length > 0 ? [head('От тренера', coach.length), ...coach.map(cardRow)] : []),
    ...(isListed || own.length > 0 ? [head('Мои', own.length)] : []),
    ...own.map(cardRow),
    ...(own.length > 0 ? [] : [plain(isListed ? 'noOwn' : 'unlisted')]),
    ...(programs.length > 0
      ? [head('Программы', programs.length), ...programs.map(programRow)]
      : []),
    head('По целям', total),
    plain('filters'),
    ...sections.flatMap(({ key, label, cards }): LibraryRow[] => [
      { kind: 'goal', key: `goal ${key}`, label, count: cards.length },
      ...cards.map(cardRow),
    ]),
    ...(nothing ? [plain('nothing')] : []),
    ...(others.length > 0 ? [othersRow(others.length, othersOpen)] : []),
    ...(othersOpen ? others.map(cardRow) : []),
  ];
}

const head = (title: string, count: number): LibraryRow => ({
  kind: 'head',
  key: title,
  title,
  count,
});
const plain = (kind: 'noOwn' | 'unlisted' | 'filters' | 'nothing'): LibraryRow => ({
  kind,
  key: kind,
});
const cardRow = (card: SetCardModel): LibraryRow => ({
  kind: 'set',
  key: `set ${card.template.id}`,
  card,
});
const programRow = (card: ProgramCard): LibraryRow => ({
  kind: 'program',
  key: `program ${card.program.id}`,
  card,
});
const othersRow = (count: number, open: boolean): LibraryRow => ({
  kind: 'others',
  key: 'others',
  count,
  open,
});
