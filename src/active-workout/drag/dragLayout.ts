import type { ReorderDrag, ReorderItem, ReorderMember } from '@/workout-ui/lift/reorderTypes';

export const MEMBER_GAP = 6;
export const ROW_GAP = 8;
const BOTTOM = 24;
/** Heights that are assumed until the rows are measured. */
const ROW_HEIGHT = 56;
export const MEMBER_HEIGHT = 48;

/** The rows among which something is dragged, and what may be joined or pulled out. */
export interface DragScene {
  items: readonly ReorderItem[];
  drag: ReorderDrag;
  padTop: number;
  joinable: (dragKey: string, targetKey: string) => boolean;
  pullable: () => boolean;
}

/** A running drag. Every step gives a new record; the layer draws it and answers with measures. */
export interface DragState {
  /** The layer's top in the window. */
  winTop: number | null;
  height: number;
  cardH: number;
  /** Heights by the ids of rows and lines, and tops of the columns in their rows. */
  sizes: Readonly<Record<string, number>>;
  /** The finger's height in the window, like `liftY`. */
  finger: number;
  liftY: number;
  /** The finger has left the place of the lift, and so means to move something. */
  travelled: boolean;
  /** How far the rows are scrolled; below 0 there is room above the first. */
  offset: number;
  /** Everything is measured and lies under the finger. */
  placed: boolean;
  cardTop: number;
  /** Where the gap is. */
  slot: number;
  /** The dragged member has left its superset. */
  pulled: boolean;
  /** The row that opens when the finger rests on it. */
  over: string | null;
  join: { key: string; place: number; openedAt: number } | null;
}

export function liftedState({ from }: ReorderDrag, y: number): DragState {
  return {
    winTop: null,
    height: 0,
    cardH: 0,
    sizes: {},
    finger: y,
    liftY: y,
    travelled: false,
    offset: 0,
    placed: false,
    cardTop: -1000,
    slot: from,
    pulled: false,
    over: null,
    join: null,
  };
}

/** "own" is the superset that a member moves in, "less" the one that it has left, "open" the one to join. */
type RowForm = 'rest' | 'gap' | 'own' | 'less' | 'open';

export interface LayerRow {
  /** Contains the form, because each form of a row is measured by itself. */
  id: string;
  form: RowForm;
  item: ReorderItem;
  top: number;
  height: number;
}

export interface LayerMember {
  id: string;
  gap: boolean;
  member: ReorderMember;
  top: number;
  height: number;
}

export function isDragInSuperset({ pulled }: DragState, { drag }: DragScene): boolean {
  return drag.group !== null && !pulled;
}

/** Null when it is no longer in the workout. */
export function findDraggedItem({ items, drag }: DragScene): ReorderItem | null {
  if (drag.group === null) return items.find(item => item.key === drag.key) ?? null;
  const member = draggedMember(items, drag);
  return member && singleRow(member.key, member);
}

function draggedMember(items: readonly ReorderItem[], drag: ReorderDrag): ReorderMember | null {
  const superset = items.find(item => item.key === drag.group);
  return superset?.members?.find(member => member.key === drag.key) ?? null;
}

function singleRow(key: string, { name, zone }: ReorderMember): ReorderItem {
  return { key, name, sub: zone ?? '', done: false, letter: null, members: null };
}

export function withoutDragged({ items, drag }: DragScene): ReorderItem[] {
  if (drag.group === null) return items.filter(item => item.key !== drag.key);
  return items.map(item => {
    if (item.key !== drag.group || !item.members) return item;
    const left = item.members.filter(member => member.key !== drag.key);
    const [only] = left;
    if (only && left.length === 1) return singleRow(item.key, only);
    const members = left.map((member, index) => ({
      ...member,
      label: `${item.letter}${index + 1}`,
    }));
    return { ...item, members };
  });
}

export function layerRows(state: DragState, scene: DragScene): LayerRow[] {
  const { drag, items, padTop } = scene;
  const inside = isDragInSuperset(state, scene);
  const rows = (inside ? items : withoutDragged(scene)).map(item => {
    const own = item.key === drag.group;
    const open = item.key === state.join?.key;
    return { item, form: (open ? 'open' : !own ? 'rest' : inside ? 'own' : 'less') as RowForm };
  });
  const dragged = findDraggedItem(scene);
  if (dragged && !inside && !state.join) rows.splice(state.slot, 0, { item: dragged, form: 'gap' });

  let next = padTop;
  return rows.map(({ item, form }) => {
    const top = next;
    const height = rowHeight(state, form, item.key);
    next += height + ROW_GAP;
    return { id: rowId(form, item.key), form, item, top, height };
  });
}

const rowId = (form: RowForm, key: string) => `${form}:${key}`;

function rowHeight({ sizes, cardH }: DragState, form: RowForm, key: string): number {
  const before = { rest: null, gap: null, own: null, less: 'own', open: 'rest' } as const;
  const earlier = before[form];
  return (
    sizes[rowId(form, key)] ??
    (earlier && sizes[rowId(earlier, key)]) ??
    ((form === 'gap' && cardH) || ROW_HEIGHT)
  );
}

/** The exercises of an open row, with the gap for the dragged one. */
export function supersetRowLayout(
  state: DragState,
  scene: DragScene,
  row: LayerRow,
): LayerMember[] {
  const { drag, items } = scene;
  const { key, name, members } = row.item;
  const dragged = draggedMember(items, drag) ?? {
    key: drag.key,
    label: '',
    name: findDraggedItem(scene)?.name ?? '',
    zone: null,
  };
  const own = row.form === 'own';
  const lines = (members ?? [{ key, label: '', name, zone: null }])
    .filter(member => !own || member.key !== drag.key)
    .map(member => ({ member, gap: false }));
  const place = own ? state.slot : (state.join?.place ?? 0);
  lines.splice(place, 0, { member: dragged, gap: true });

  let next = 0;
  return lines.map(({ member, gap }) => {
    const id = `${row.id}/${gap ? '' : member.key}`;
    const top = next;
    const height = state.sizes[id] ?? MEMBER_HEIGHT;
    next += height + MEMBER_GAP;
    return { id, gap, member, top, height };
  });
}

/** The id under which the top of an open row's column is kept. */
export const columnId = (row: LayerRow) => `${row.id}/column`;

export const columnHeight = (rows: readonly { top: number; height: number }[]) => {
  const last = rows.at(-1);
  return last ? last.top + last.height : 0;
};

/** Below 0 when the rows need less than the layer's height. */
export function maxOffset(state: DragState, scene: DragScene): number {
  return columnHeight(layerRows(state, scene)) + BOTTOM - state.height;
}

/** Where there is more to scroll to. */
export function hiddenEdges(state: DragState, scene: DragScene): { up: boolean; down: boolean } {
  return {
    up: state.placed && state.offset > 1,
    down: state.placed && state.offset < maxOffset(state, scene) - 1,
  };
}
