import { face } from '@/foundation/theme/face';

/** "foldLandscape" is the one card beside the list of a wide screen. */
export type CardSize = 'phone' | 'foldLandscape';

/** A value column of the table of sets. */
export type SetColumn = 'weight' | 'reps' | 'time' | 'distance' | 'level';

export interface SetRowLayout {
  set: number;
  ring: number;
  weight: number;
  reps: number;
  check: number;
  gap: number;
  rowHeight: number;
  cell: number;
  cellFont: number;
  prevFont: number;
  repsHeader: string;
}

/** The previous result takes the width that is left. */
export const TABLE: Readonly<Record<CardSize, SetRowLayout>> = {
  phone: {
    set: 40,
    ring: 34,
    weight: 66,
    reps: 54,
    check: 48,
    gap: 4,
    rowHeight: 52,
    cell: 44,
    cellFont: 18,
    prevFont: 14,
    repsHeader: 'Повт.',
  },
  foldLandscape: {
    set: 42,
    ring: 36,
    weight: 88,
    reps: 70,
    check: 52,
    gap: 6,
    rowHeight: 66,
    cell: 52,
    cellFont: 21,
    prevFont: 15,
    repsHeader: 'Повторы',
  },
};

export function columnWidth(column: SetColumn, layout: SetRowLayout): number {
  if (column === 'weight') return layout.weight;
  return column === 'time' ? Math.round(layout.reps * 1.08) : layout.reps;
}

/** The line of column headers, so that it stands over the cells. */
export const rowStyles = {
  head: { flexDirection: 'row', alignItems: 'center', paddingTop: 4 },
  headText: { ...face('bold', 12), textAlign: 'center' },
} as const;
