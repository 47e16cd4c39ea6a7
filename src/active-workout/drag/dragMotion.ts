/*
 * Computes the next state of a drag from the current one and the scene, with no side effects. A
 * drag is first placed, once its rows are measured; after that, finger moves, scroll frames and
 * new measures all go through one function that finds the drop target. That function treats a card
 * inside its own superset apart from one that floats over the rows. Opening a row to join it is a
 * separate step, taken by the caller after a rest. Where nothing is to be done, placing, scrolling
 * and joining return the very same object, which lets the caller stop early.
 */
import {
  MEMBER_GAP,
  ROW_GAP,
  MEMBER_HEIGHT,
  type DragScene,
  type DragState,
  type LayerRow,
  type LayerMember,
  isDragInSuperset,
  withoutDragged,
  layerRows,
  supersetRowLayout,
  columnId,
  columnHeight,
  maxOffset,
} from '@/active-workout/drag/dragLayout';
import { dropZone, EDGE_ZONE, edgeStep, slotFor } from '@/active-workout/drag/dropGeometry';

/** Nothing scrolls and nothing is joined before the finger has gone this far. */
const TRAVEL = 16;
/** How far inside the gap the finger stays. */
const FINGER = 8;

/**
 * If max lies below min, min wins.
 */
const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(max, value));

/**
 * Once all is measured, the rows form around the finger, so that the gap lies under it: a press
 * that doesn't move must not change the workout. The layer is filled where the gap allows it.
 */
export function placedOnceMeasured(state: DragState, scene: DragScene): DragState {
  // The window position and both heights arrive at different moments; until all are known the
  // state goes back unchanged.
  if (state.placed || state.winTop === null || !state.height || !state.cardH) return state;
  const { sizes } = state;
  const rows = layerRows(state, scene);
  const own = rows.find(row => row.form === 'own');
  const lines = own ? supersetRowLayout(state, scene, own) : [];
  const needed = [...rows, ...lines].map(({ id }) => id);
  if (own) needed.push(columnId(own));
  // One missing height would shift every row below it, so placing waits for the next measure.
  if (needed.some(id => sizes[id] === undefined)) return state;

  const gap = gapTop(state, scene);
  // The offset that puts the middle of the gap under the finger. A gap from 144 to 204 and a
  // finger at 300 in the layer give 174 - 300 = -126.
  const centred = gap.top + gap.height / 2 - (state.finger - state.winTop);
  // The nearest offset that normal scrolling could reach; just 0 when the rows are shorter than
  // the layer.
  const full = clamp(centred, 0, Math.max(0, maxOffset(state, scene)));
  // The reachable offset is taken only if the finger stays inside the gap by the margin: for a gap
  // of 60 the two may differ by up to 22. Otherwise the centred one stands, even if it is negative
  // or past the end.
  const offset = Math.abs(full - centred) <= gap.height / 2 - FINGER ? full : centred;
  return withDropTarget({ ...state, offset, placed: true }, scene);
}

/** The gap's place among all the rows. */
function gapTop(state: DragState, scene: DragScene): { top: number; height: number } {
  const rows = layerRows(state, scene);
  const own = rows.find(row => row.form === 'own');
  // Without an open superset of its own, the dragged row's gap is a row itself.
  if (!own) return rows.find(row => row.form === 'gap') ?? { top: 0, height: 0 };
  const line = supersetRowLayout(state, scene, own).find(({ gap }) => gap);
  // Lines are laid out from the top of their column, so the row's top and the column's top within
  // the row are added.
  const column = own.top + (state.sizes[columnId(own)] ?? 0);
  return { top: column + (line?.top ?? 0), height: line?.height ?? 0 };
}

/** Where the card comes to rest. */
export function landingTop(state: DragState, scene: DragScene): number {
  return gapTop(state, scene).top - state.offset;
}

/** Scrolls on while the finger rests near an edge. */
export function autoScrolledState(state: DragState, scene: DragScene): DragState {
  // Without the travel condition, a still press near an edge would scroll the rows away from under
  // it.
  if (!state.placed || !state.travelled || state.winTop === null) return state;
  const { finger, winTop, height, offset } = state;
  const step = edgeStep(finger - winTop, height, offset, maxOffset(state, scene));
  // The finger rests but the rows move under it, so the target is sought again after each step.
  return step ? withDropTarget({ ...state, offset: offset + step }, scene) : state;
}

export function movedState(state: DragState, scene: DragScene, finger: number): DragState {
  // Once set, this stays true even if the finger returns to where it was lifted.
  const travelled = state.travelled || Math.abs(finger - state.liftY) >= TRAVEL;
  return withDropTarget({ ...state, finger, travelled }, scene);
}

/** The state after the finger, the rows or a measure have changed. */
export function withDropTarget(state: DragState, scene: DragScene): DragState {
  if (state.winTop === null) return state;
  // The finger is given in the window; from here on it counts from the layer's top.
  const y = state.finger - state.winTop;
  return isDragInSuperset(state, scene)
    ? insideSuperset(state, scene, y)
    : overRows(state, scene, y);
}

function cardAt({ cardH, height }: DragState, y: number): number {
  // The card is centred on the finger but kept inside the layer; one taller than the layer stays
  // at 0.
  return clamp(y - cardH / 2, 0, Math.max(0, height - cardH));
}

function insideSuperset(state: DragState, scene: DragScene, y: number): DragState {
  if (!state.placed) return state;
  const { cardH, offset, sizes } = state;
  const rows = layerRows(state, scene);
  const index = rows.findIndex(row => row.form === 'own');
  const own = rows[index];
  if (!own) return state;
  // From the layer to the rows: all row tops are counted without scrolling.
  const at = y + offset;
  const below = at > own.top + own.height;
  // Leaving takes effect as soon as the finger is outside the row. If leaving isn't allowed, the
  // code goes on and the card is held within the column.
  if ((below || at < own.top) && scene.pullable()) {
    // The superset at index 1 gives slot 2 when left downwards and slot 1 when left upwards.
    const slot = below ? index + 1 : index;
    return { ...state, pulled: true, slot, cardTop: cardAt(state, y) };
  }
  const lines = supersetRowLayout(state, scene, own);
  const column = own.top + (sizes[columnId(own)] ?? 0);
  const lowest = column + Math.max(0, columnHeight(lines) - cardH);
  const top = clamp(at - cardH / 2, column, lowest);
  // The slot follows the middle of the held card, not the finger, so a finger far outside still
  // gives the first or last place.
  const slot = slotIn(lines, cardH, top + cardH / 2 - column);
  return { ...state, slot, cardTop: top - offset };
}

function slotIn(lines: readonly LayerMember[], cardH: number, y: number): number {
  // The dragged line is left out, so the result is an index among the other members.
  const others = lines.filter(({ gap }) => !gap).map(({ height }) => height);
  return slotFor(others, lines.find(({ gap }) => gap)?.height ?? cardH, y, MEMBER_GAP);
}

function overRows(before: DragState, scene: DragScene, y: number): DragState {
  const state = { ...before, cardTop: cardAt(before, y) };
  if (!state.placed) return state;
  const at = y + state.offset;
  // The superset that the member was pulled from, now without it. Coming back over it undoes the
  // pull; while another row is open this isn't looked for.
  const left = state.join ? null : layerRows(state, scene).find(row => row.form === 'less');
  if (left && state.sizes[left.id] !== undefined && holds(left, at, ROW_GAP)) {
    return putBack(state, scene);
  }
  const open = state.join && layerRows(state, scene).find(row => row.form === 'open');
  if (state.join && open) {
    const measured = state.sizes[open.id] !== undefined;
    // A row that has just opened has no height yet. It keeps the join until measured, or it would
    // close at once.
    if (!measured || holds(open, at, 4)) return atOpenTarget(state, scene, open, at);
  }
  // The join is cleared first, so that the rows below are laid out closed again when the target is
  // sought.
  return overClosedRows({ ...state, join: null, over: state.join ? null : state.over }, scene, y);
}

const holds = ({ top, height }: LayerRow, y: number, margin: number) =>
  y >= top - margin && y <= top + height + margin;

function putBack(state: DragState, scene: DragScene): DragState {
  const { items, drag } = scene;
  const members = items.find(item => item.key === drag.group)?.members ?? [];
  // The member returns to the place it was lifted from, held within the list.
  const slot = Math.min(drag.from, Math.max(0, members.length - 1));
  return { ...state, over: null, pulled: false, slot };
}

function atOpenTarget(state: DragState, scene: DragScene, open: LayerRow, y: number): DragState {
  const column = state.sizes[columnId(open)];
  const { join } = state;
  // Opening changes the lines under a resting finger, so the place chosen from the side of entry
  // holds until the finger has gone the travel distance from there.
  if (!join || column === undefined || Math.abs(state.finger - join.openedAt) < TRAVEL) {
    return state;
  }
  const lines = supersetRowLayout(state, scene, open);
  const place = slotIn(lines, MEMBER_HEIGHT, y - open.top - column);
  // The join object is kept when the place is the same, because later steps compare it by identity
  // to decide on a redraw and a tap.
  return place === join.place ? state : { ...state, join: { ...join, place } };
}

function overClosedRows(state: DragState, scene: DragScene, y: number): DragState {
  const { height, offset, slot, travelled } = state;
  const { drag, joinable } = scene;
  // While the edge zone can still scroll, rows pass under the finger and none may be joined. One
  // point of tolerance lets the very end count as reached.
  const blocked =
    !travelled ||
    (y < EDGE_ZONE && offset > 1) ||
    (y > height - EDGE_ZONE && offset < maxOffset(state, scene) - 1);
  const rows = layerRows(state, scene).map(({ form, item, top, height: rowH }) => ({
    key: form === 'gap' ? null : item.key,
    top,
    height: rowH,
    joinable: form === 'rest' && !blocked && joinable(drag.key, item.key),
  }));
  // The gap has a null key and isn't counted, so the slot is an index among the rows without the
  // dragged one.
  const zone = dropZone(rows, y + offset, slot);
  return 'over' in zone ? { ...state, over: zone.over } : { ...state, over: null, slot: zone.slot };
}

/** The finger has rested on a row long enough: it opens, and what is dragged joins from its side. */
export function withJoinTarget(state: DragState, scene: DragScene): DragState {
  const { finger, join, over, slot } = state;
  const rest = withoutDragged(scene);
  const index = rest.findIndex(item => item.key === over);
  // With nothing under the finger the index is -1 and there is no target.
  const target = rest[index];
  if (join || !target) return state;
  // A gap above the target joins at the top, one below it at the end. With the gap at slot 2 and a
  // single target at index 1, the place is 1.
  const place = slot <= index ? 0 : (target.members?.length ?? 1);
  return { ...state, join: { key: target.key, place, openedAt: finger } };
}

interface DragAnswer {
  tap: 'light' | 'selection' | null;
  /** How long the rows take to their new places. */
  ms: number;
}

/** The tap that the user feels at a step, and how fast the rows move. */
export function dragFeedback(before: DragState, after: DragState): DragAnswer {
  // Checked first, because a pull usually changes the slot too. Coming back into the superset
  // gives no tap.
  if (before.pulled !== after.pulled) return { tap: after.pulled ? 'light' : null, ms: 200 };
  if (after.join && !before.join) return { tap: 'light', ms: 200 };
  // After a join, a new join object means a new place inside the open row.
  const moved = after.slot !== before.slot || (after.join && after.join !== before.join);
  return { tap: moved ? 'selection' : null, ms: 160 };
}
