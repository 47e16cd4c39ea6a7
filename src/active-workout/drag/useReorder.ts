/*
 * Turns presses on workout rows into a single drag and, on release, into a description of the
 * drop. The drag lives twice: as plain variables that the gestures check at once, and as React
 * state that redraws the screen. A press runs begin, move and end in that order; end asks the
 * mounted layer where the card is, lets it settle and then reports. The gestures outlive renders,
 * so they take the current items and callbacks from a store instead of closing over them.
 */
import { type RefObject, useMemo, useState } from 'react';

import type { Store } from '@/foundation/store/store';
import { useAsStore } from '@/foundation/store/useAsStore';
import { mediumTap } from '@/platform/haptics';
import type {
  GetLiftGesture,
  LiftGesture,
  ReorderDrag,
  ReorderDrop,
  ReorderItem,
  ReorderLayerHandle,
} from '@/workout-ui/lift/reorderTypes';

interface ReorderInputs {
  /** In workout order. */
  items: readonly ReorderItem[];
  enabled: boolean;
  onDrop: (drop: ReorderDrop) => void;
  /** Null when nothing may be joined. */
  canJoin?: ((dragKey: string, targetKey: string) => boolean) | null;
  /** A member may leave its superset. */
  canPull?: boolean;
}

interface ReorderActions {
  lift: GetLiftGesture;
  layerRef: RefObject<ReorderLayerHandle | null>;
  /** Where the finger was last, in the window. */
  startY: RefObject<number>;
  joinable: (dragKey: string, targetKey: string) => boolean;
  pullable: () => boolean;
}

export interface Reorder extends ReorderActions {
  /** Null while nothing is dragged. */
  drag: ReorderDrag | null;
}

/** Lets the user drag the units of a workout and the members of its supersets. */
export function useReorder({
  items,
  enabled,
  onDrop,
  canJoin = null,
  canPull = false,
}: ReorderInputs): Reorder {
  const [drag, setDrag] = useState<ReorderDrag | null>(null);
  const inputs = useAsStore({ items, enabled, onDrop, canJoin, canPull });
  // The initializer runs once per mount, which keeps lift and the other actions identical between
  // renders; setDrag is stable too.
  const [actions] = useState(() => createReorder(inputs, setDrag));
  return useMemo(() => ({ drag, ...actions }), [drag, actions]);
}

/** Its gestures are made once and read the latest inputs. */
function createReorder(
  inputs: Store<Required<ReorderInputs>>,
  show: (drag: ReorderDrag | null) => void,
): ReorderActions {
  let drag: ReorderDrag | null = null;
  // True from the release until the card has landed. It blocks both a new lift and a second end,
  // while drag still holds the old card.
  let settling = false;
  const layerRef: ReorderActions['layerRef'] = { current: null };
  const startY = { current: 0 };
  const gestures = new Map<string, LiftGesture>();

  function begin(key: string, y: number, inner: boolean) {
    const { enabled, items } = inputs.get();
    // One drag at a time: a second finger or a press during settling is dropped without a trace.
    if (!enabled || drag || settling) return;
    drag = findDrag(items, key, inner);
    if (!drag) return;
    startY.current = y;
    show(drag);
    mediumTap();
  }

  function move(y: number) {
    // Stored even when no layer is mounted, so the latest position is not lost.
    startY.current = y;
    layerRef.current?.move(y);
  }

  function end(success: boolean) {
    if (!drag || settling) return;
    const layer = layerRef.current;
    // Worked out before settling starts, so it reflects the layer at the moment of release. A
    // cancelled press gives null, yet the card still has to be put back.
    const drop = success ? dropOf(drag, layer) : null;
    // State is cleared before onDrop runs, so the callback finds no drag in progress. The callback
    // is read here, which means a render during settling can still replace it.
    const finish = () => {
      settling = false;
      drag = null;
      show(null);
      if (drop) inputs.get().onDrop(drop);
    };
    // Without a layer nothing can animate, and over an open row there is no slot to return to, so
    // both finish at once.
    if (!layer || layer.join()) {
      finish();
      return;
    }
    // Set before settle is called, so that a layer which finishes synchronously still leaves the
    // flag false.
    settling = true;
    layer.settle(finish);
  }

  const lift: GetLiftGesture = (key, { inner = false, part = '' } = {}) => {
    // A plain unit d gives "false,,d" and a member d gives "true,,d". The part keeps several
    // gestures for the same key apart; it has no effect on the drag itself.
    const id = [inner, part, key].join();
    const made = gestures.get(id);
    if (made) return made;
    const gesture = { begin: (y: number) => begin(key, y, inner), move, end };
    gestures.set(id, gesture);
    return gesture;
  };

  return {
    lift,
    layerRef,
    startY,
    joinable(dragKey, targetKey) {
      const { items, canJoin } = inputs.get();
      // A whole superset has the key of its first member, who alone could join.
      const isSuperset =
        drag?.group === null && items.some(item => item.key === dragKey && item.members !== null);
      return !isSuperset && canJoin !== null && canJoin(dragKey, targetKey);
    },
    pullable: () => inputs.get().canPull,
  };
}

/**
 * Finds where the lifted thing stands. With a, b [b, c], d, lifting c as a member gives from 1 in
 * group b, while lifting b as a unit gives from 1 with a null group. Null means there is nothing
 * to reorder: an unknown key, a lone unit or a superset of one.
 */
function findDrag(items: readonly ReorderItem[], key: string, inner: boolean): ReorderDrag | null {
  if (!inner) {
    const from = items.findIndex(item => item.key === key);
    return from < 0 || items.length < 2 ? null : { key, from, group: null };
  }
  for (const { key: group, members } of items) {
    const from = members?.findIndex(member => member.key === key) ?? -1;
    if (from >= 0) return members && members.length > 1 ? { key, from, group } : null;
  }
  return null;
}

/**
 * The order of the questions is the rule: an open row wins, then a pull out of the superset, then
 * the slot. A pulled value of 0 is a valid place, hence the comparison with null. Returning to the
 * old slot gives null, so nothing is reported.
 */
function dropOf(
  { key, from, group }: ReorderDrag,
  layer: ReorderLayerHandle | null,
): ReorderDrop | null {
  if (!layer) return null;
  const join = layer.join();
  if (join) return { kind: group === null ? 'join' : 'transfer', key, ...join };
  const pulled = layer.pulled();
  if (group !== null && pulled !== null) return { kind: 'pull', key, to: pulled };
  const to = layer.slot();
  return to === from ? null : { kind: group === null ? 'move' : 'member', key, to };
}
