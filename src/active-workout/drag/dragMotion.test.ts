/*
 * These tests drive the motion functions without rendering anything. The helper plays the layer's
 * part: it lays out the rows of a state, fills in heights for them, and hands the measured state
 * back, first for placement and afterwards for a new drop target. Each simulated finger move goes
 * through that same loop, so a test reads the state the real layer would reach after its measures
 * arrive. Scroll frames run separately and without new measures.
 */
import {
  columnId,
  type DragScene,
  type DragState,
  supersetRowLayout,
  layerRows,
  liftedState,
} from '@/active-workout/drag/dragLayout';
import {
  withDropTarget,
  withJoinTarget,
  movedState,
  placedOnceMeasured,
  autoScrolledState,
} from '@/active-workout/drag/dragMotion';
import type { ReorderItem } from '@/workout-ui/lift/reorderTypes';

/**
 * The layer's top in the window. Finger positions in the tests are window positions, so 500 means
 * 300 inside the layer.
 */
const TOP = 200;
const HEIGHT = 600;

const single = (key: string): ReorderItem => ({
  key,
  name: key,
  sub: '',
  done: false,
  letter: null,
  members: null,
});
const superset = (letter: string, ...keys: string[]): ReorderItem => ({
  ...single(keys[0] ?? ''),
  letter,
  members: keys.map((key, index) => ({ key, label: letter + (index + 1), name: key, zone: null })),
});

const SIX = ['a', 'b', 'c', 'd', 'e', 'f'].map(single);
const MIXED = [
  single('a'),
  superset('А', 'b1', 'b2'),
  single('c'),
  superset('Б', 'd1', 'd2', 'd3'),
];
const LONG = Array.from({ length: 12 }, (_, index) => single(`e${index + 1}`));

/** A finger on the layer; rows of one exercise are 60 high, lines of a superset 44. */
function lift(items: ReorderItem[], key: string, y: number, options: Partial<DragScene> = {}) {
  // The key of the superset that holds the lifted member, or null for a row of its own. A
  // superset's key is that of its first member, so lifting b1 gives the group b1.
  const group = items.find(item => item.members?.some(member => member.key === key))?.key ?? null;
  const members = items.find(item => item.key === group)?.members;
  // The index counts within the superset for a member, and among all rows otherwise.
  const from = (members ?? items).findIndex(item => item.key === key);
  const scene: DragScene = {
    items,
    drag: { key, from, group },
    padTop: 8,
    joinable: () => true,
    pullable: () => true,
    ...options,
  };
  // The helper's functions share and replace this one state, so the order of calls in a test
  // matters.
  let state = liftedState(scene.drag, y);

  /** The layer draws the state and answers with its measures. */
  function take(next: DragState): DragState {
    const sizes = { ...next.sizes };
    // Heights depend on which rows are open in this very state, so they are worked out anew at
    // each step.
    for (const row of layerRows(next, scene)) {
      const open = row.form === 'own' || row.form === 'open';
      const lines = open ? supersetRowLayout(next, scene, row) : [];
      for (const line of lines) sizes[line.id] = 44;
      const count = open ? lines.length : (row.item.members?.length ?? 0);
      sizes[row.id] = count ? 48 + 50 * count : 60;
      sizes[columnId(row)] = 38;
    }
    const measured = { ...next, sizes };
    // Placement is tried until it succeeds; from then on each measure leads to a new drop target.
    state = measured.placed ? withDropTarget(measured, scene) : placedOnceMeasured(measured, scene);
    return state;
  }
  take({ ...state, winTop: TOP, height: HEIGHT, cardH: 60 });

  return {
    /** Slowly enough to pass over every row. */
    to(target: number) {
      // A jump straight to the target would skip the states between, such as leaving a superset or
      // opening a gap, on which the next target depends.
      const step = Math.sign(target - state.finger) * 4;
      while (Math.abs(target - state.finger) > 4)
        take(movedState(state, scene, state.finger + step));
      return take(movedState(state, scene, target));
    },
    rest: () => take(withJoinTarget(state, scene)),
    frames(count: number) {
      for (let frame = 0; frame < count; frame++) state = autoScrolledState(state, scene);
      return state;
    },
  };
}

test('a held press that goes nowhere changes nothing, wherever it is', () => {
  for (const items of [SIX, MIXED, LONG]) {
    const keys = items.flatMap(item => item.members?.map(member => member.key) ?? item.key);
    for (const key of keys) {
      // The press is tried every 40 points down the layer, both edge zones included, where
      // scrolling would start if travel were not required.
      for (let y = TOP + 1; y < TOP + HEIGHT; y += 40) {
        const hand = lift(items, key, y);
        const before = hand.to(y);
        // Ten points is less than the travel of 16, so the 60 frames that follow must not scroll.
        hand.to(y + 10);
        expect(hand.frames(60)).toMatchObject({
          placed: true,
          slot: before.slot,
          offset: before.offset,
          pulled: false,
          over: null,
        });
        expect(before.slot).toBe(
          (items.find(item => item.members?.some(member => member.key === key))?.members ?? items)
            .map(item => item.key)
            .indexOf(key),
        );
      }
    }
  }
});

test('the gap follows the finger past the far quarter of a row; its middle opens a superset', () => {
  // The gap of "c" spans 144 to 204 in the rows. Its centre, 174, is brought under the finger at
  // 300, so the offset is -126.
  const hand = lift(SIX, 'c', 500);
  // The finger is at 375 - 126 = 249, and "d" starts at 212: 37 of 60 is a share of 0.62, which is
  // the middle.
  expect(hand.to(500 + 75)).toMatchObject({ slot: 2, over: 'd' });
  // Now it is at 266, a share of 0.9, past the far quarter.
  expect(hand.to(500 + 92)).toMatchObject({ slot: 3, over: null });

  const up = lift(SIX, 'c', 500);
  expect(up.to(500 - 68)).toMatchObject({ slot: 2, over: 'b' });
  // "c" comes from below "b", so it joins after it, at place 1.
  expect(up.rest().join).toMatchObject({ key: 'b', place: 1 });
  // The finger has moved 32 since the row opened, enough for the place to follow it.
  expect(up.to(500 - 100).join).toMatchObject({ key: 'b', place: 0 });
  expect(up.to(500 - 250)).toMatchObject({ join: null, slot: 0 });

  const alone = lift(SIX, 'c', 500, { joinable: () => false });
  // A row that can't be joined is split at its half, so a share of 0.57 already moves the gap.
  expect(alone.to(500 + 72)).toMatchObject({ slot: 3, over: null });
});

test('a member moves in its superset, leaves it, comes back and goes to another one', () => {
  const hand = lift(MIXED, 'b1', 400);
  expect(hand.to(450)).toMatchObject({ pulled: false, slot: 1 });
  // The finger has left the superset at its lower end, so the member takes the slot just after it.
  expect(hand.to(500)).toMatchObject({ pulled: true, slot: 2 });
  expect(hand.to(400)).toMatchObject({ pulled: false, slot: 0 });
  hand.to(690);
  expect(hand.rest().join).toMatchObject({ key: 'd1' });

  // Without permission to leave, the card stops at the last place of its own superset.
  const kept = lift(MIXED, 'b1', 400, { pullable: () => false });
  expect(kept.to(700)).toMatchObject({ pulled: false, slot: 1 });
});

test('near an edge the rows scroll to their end, and only then can be joined there', () => {
  const hand = lift(LONG, 'e2', 300);
  // This is 20 from the lower edge, inside the edge zone, where joining is barred while there is
  // still something to scroll.
  hand.to(TOP + HEIGHT - 20);
  expect(hand.frames(5).over).toBeNull();
  const end = hand.frames(400);
  // Twelve rows of 60 with gaps of 8 between them make an end offset of 240. At about 10 points a
  // frame it is reached well within 400 frames.
  expect(end.offset).toBeCloseTo(8 + 12 * 68 - 8 + 24 - HEIGHT);
  expect(end.slot).toBe(11);
  hand.to(TOP + 1);
  expect(hand.frames(400)).toMatchObject({ offset: 0, slot: 0 });
});
