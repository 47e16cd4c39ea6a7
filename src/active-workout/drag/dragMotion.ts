import { dropZone, EDGE_ZONE, edgeStep, slotFor } from '@/active-workout/dropGeometry';
import type { ReorderDrag, ReorderItem, ReorderMember } from '@/active-workout/reorderTypes';

export const LINE_GAP = 6;
const ROW_GAP = 8;
const BOTTOM = 24;
/** Until they are measured. */
const ROW_HEIGHT = 56;
const LINE_HEIGHT = 48;
/** Nothing scrolls and nothing is joined before the finger has gone this far. */
const TRAVEL = 16;
/** How far inside the gap the finger stays. */
const FINGER = 8;

/** What a drag happens among. */
export interface DragScene {
  items: readonly ReorderItem[];
  drag: ReorderDrag;
  padTop: number;
  joinable: (targetKey: string) => boolean;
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
  /** In the window, like `liftY`. */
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
  /** Other forms of a row are measured apart. */
  id: string;
  form: RowForm;
  item: ReorderItem;
  top: number;
  height: number;
}

export interface LayerLine {
  id: string;
  gap: boolean;
  member: ReorderMember;
  top: number;
  height: number;
}

export function isInside({ pulled }: DragState, { drag }: DragScene): boolean {
  return drag.group !== null && !pulled;
}

/** Null when it is no longer in the workout. */
export function draggedItem({ items, drag }: DragScene): ReorderItem | null {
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

function withoutDragged({ items, drag }: DragScene): ReorderItem[] {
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
  const inside = isInside(state, scene);
  const rows = (inside ? items : withoutDragged(scene)).map(item => {
    const own = item.key === drag.group;
    const open = item.key === state.join?.key;
    return { item, form: (open ? 'open' : !own ? 'rest' : inside ? 'own' : 'less') as RowForm };
  });
  const dragged = draggedItem(scene);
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
export function layerLines(state: DragState, scene: DragScene, row: LayerRow): LayerLine[] {
  const { drag, items } = scene;
  const { key, name, members } = row.item;
  const dragged = draggedMember(items, drag) ?? {
    key: drag.key,
    label: '',
    name: draggedItem(scene)?.name ?? '',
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
    const height = state.sizes[id] ?? LINE_HEIGHT;
    next += height + LINE_GAP;
    return { id, gap, member, top, height };
  });
}

/** What the column of an open row measures its top under. */
export const columnId = (row: LayerRow) => `${row.id}/column`;

const bottomOf = (rows: readonly { top: number; height: number }[]) => {
  const last = rows.at(-1);
  return last ? last.top + last.height : 0;
};

export const columnHeight = (lines: readonly LayerLine[]) => bottomOf(lines);

/** Below 0 when the rows need less than the layer's height. */
function maxOffset(state: DragState, scene: DragScene): number {
  return bottomOf(layerRows(state, scene)) + BOTTOM - state.height;
}

/** Where there is more to scroll to. */
export function hiddenEdges(state: DragState, scene: DragScene): { up: boolean; down: boolean } {
  return {
    up: state.placed && state.offset > 1,
    down: state.placed && state.offset < maxOffset(state, scene) - 1,
  };
}

const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(max, value));

/**
 * Once all is measured, the rows form around the finger, so that the gap lies under it: a press
 * that doesn't move must not change the workout. The layer is filled where the gap allows it.
 */
export function placed(state: DragState, scene: DragScene): DragState {
  if (state.placed || state.winTop === null || !state.height || !state.cardH) return state;
  const { sizes } = state;
  const rows = layerRows(state, scene);
  const own = rows.find(row => row.form === 'own');
  const lines = own ? layerLines(state, scene, own) : [];
  const needed = [...rows, ...lines].map(({ id }) => id);
  if (own) needed.push(columnId(own));
  if (needed.some(id => sizes[id] === undefined)) return state;

  const gap = gapTop(state, scene);
  const centred = gap.top + gap.height / 2 - (state.finger - state.winTop);
  const full = clamp(centred, 0, Math.max(0, maxOffset(state, scene)));
  const offset = Math.abs(full - centred) <= gap.height / 2 - FINGER ? full : centred;
  return followed({ ...state, offset, placed: true }, scene);
}

/** The gap's place among all the rows. */
function gapTop(state: DragState, scene: DragScene): { top: number; height: number } {
  const rows = layerRows(state, scene);
  const own = rows.find(row => row.form === 'own');
  if (!own) return rows.find(row => row.form === 'gap') ?? { top: 0, height: 0 };
  const line = layerLines(state, scene, own).find(({ gap }) => gap);
  const column = own.top + (state.sizes[columnId(own)] ?? 0);
  return { top: column + (line?.top ?? 0), height: line?.height ?? 0 };
}

/** Where the card comes to rest. */
export function landingTop(state: DragState, scene: DragScene): number {
  return gapTop(state, scene).top - state.offset;
}

/** Scrolls on while the finger rests near an edge. */
export function scrolled(state: DragState, scene: DragScene): DragState {
  if (!state.placed || !state.travelled || state.winTop === null) return state;
  const { finger, winTop, height, offset } = state;
  const step = edgeStep(finger - winTop, height, offset, maxOffset(state, scene));
  return step ? followed({ ...state, offset: offset + step }, scene) : state;
}

export function moved(state: DragState, scene: DragScene, finger: number): DragState {
  const travelled = state.travelled || Math.abs(finger - state.liftY) >= TRAVEL;
  return followed({ ...state, finger, travelled }, scene);
}

/** The state after the finger, the rows or a measure have changed. */
export function followed(state: DragState, scene: DragScene): DragState {
  if (state.winTop === null) return state;
  const y = state.finger - state.winTop;
  return isInside(state, scene) ? insideSuperset(state, scene, y) : overRows(state, scene, y);
}

function cardAt({ cardH, height }: DragState, y: number): number {
  return clamp(y - cardH / 2, 0, Math.max(0, height - cardH));
}

function insideSuperset(state: DragState, scene: DragScene, y: number): DragState {
  if (!state.placed) return state;
  const { cardH, offset, sizes } = state;
  const rows = layerRows(state, scene);
  const index = rows.findIndex(row => row.form === 'own');
  const own = rows[index];
  if (!own) return state;
  const at = y + offset;
  const below = at > own.top + own.height;
  if ((below || at < own.top) && scene.pullable()) {
    const slot = below ? index + 1 : index;
    return { ...state, pulled: true, slot, cardTop: cardAt(state, y) };
  }
  const lines = layerLines(state, scene, own);
  const column = own.top + (sizes[columnId(own)] ?? 0);
  const lowest = column + Math.max(0, columnHeight(lines) - cardH);
  const top = clamp(at - cardH / 2, column, lowest);
  const slot = slotIn(lines, cardH, top + cardH / 2 - column);
  return { ...state, slot, cardTop: top - offset };
}

function slotIn(lines: readonly LayerLine[], cardH: number, y: number): number {
  const others = lines.filter(({ gap }) => !gap).map(({ height }) => height);
  return slotFor(others, lines.find(({ gap }) => gap)?.height ?? cardH, y, LINE_GAP);
}

function overRows(before: DragState, scene: DragScene, y: number): DragState {
  const state = { ...before, cardTop: cardAt(before, y) };
  if (!state.placed) return state;
  const at = y + state.offset;
  const left = state.join ? null : layerRows(state, scene).find(row => row.form === 'less');
  if (left && state.sizes[left.id] !== undefined && holds(left, at, ROW_GAP)) {
    return putBack(state, scene);
  }
  const open = state.join && layerRows(state, scene).find(row => row.form === 'open');
  if (state.join && open) {
    const measured = state.sizes[open.id] !== undefined;
    if (!measured || holds(open, at, 4)) return atOpenTarget(state, scene, open, at);
  }
  return overClosedRows({ ...state, join: null, over: state.join ? null : state.over }, scene, y);
}

const holds = ({ top, height }: LayerRow, y: number, margin: number) =>
  y >= top - margin && y <= top + height + margin;

function putBack(state: DragState, scene: DragScene): DragState {
  const { items, drag } = scene;
  const members = items.find(item => item.key === drag.group)?.members ?? [];
  const slot = Math.min(drag.from, Math.max(0, members.length - 1));
  return { ...state, over: null, pulled: false, slot };
}

function atOpenTarget(state: DragState, scene: DragScene, open: LayerRow, y: number): DragState {
  const column = state.sizes[columnId(open)];
  const { join } = state;
  if (!join || column === undefined || Math.abs(state.finger - join.openedAt) < TRAVEL) {
    return state;
  }
  const lines = layerLines(state, scene, open);
  const place = slotIn(lines, LINE_HEIGHT, y - open.top - column);
  return place === join.place ? state : { ...state, join: { ...join, place } };
}

function overClosedRows(state: DragState, scene: DragScene, y: number): DragState {
  const { height, offset, slot, travelled } = state;
  const blocked =
    !travelled ||
    (y < EDGE_ZONE && offset > 1) ||
    (y > height - EDGE_ZONE && offset < maxOffset(state, scene) - 1);
  const rows = layerRows(state, scene).map(({ form, item, top, height: rowH }) => ({
    key: form === 'gap' ? null : item.key,
    top,
    height: rowH,
    joinable: form === 'rest' && !blocked && scene.joinable(item.key),
  }));
  const zone = dropZone(rows, y + offset, slot);
  return 'over' in zone ? { ...state, over: zone.over } : { ...state, over: null, slot: zone.slot };
}

/** The finger has rested on a row long enough: it opens, and what is dragged joins from its side. */
export function joined(state: DragState, scene: DragScene): DragState {
  const { finger, join, over, slot } = state;
  const rest = withoutDragged(scene);
  const index = rest.findIndex(item => item.key === over);
  const target = rest[index];
  if (join || !target) return state;
  const place = slot <= index ? 0 : (target.members?.length ?? 1);
  return { ...state, join: { key: target.key, place, openedAt: finger } };
}

export interface DragAnswer {
  tap: 'light' | 'selection' | null;
  /** How long the rows take to their new places. */
  ms: number;
}

/** What the user feels of a step. */
export function answerTo(before: DragState, after: DragState): DragAnswer {
  if (before.pulled !== after.pulled) return { tap: after.pulled ? 'light' : null, ms: 200 };
  if (after.join && !before.join) return { tap: 'light', ms: 200 };
  const moved = after.slot !== before.slot || (after.join && after.join !== before.join);
  return { tap: moved ? 'selection' : null, ms: 160 };
}
