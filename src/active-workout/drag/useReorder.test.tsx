/*
 * Drives the reorder hook without gestures or a screen: a fake layer stands in for the view that
 * measures the drag, and its answers decide what a release means. A test lifts a key, puts the
 * layer's answers in place, ends the press and then lets the card land. The order matters, because
 * the hook reads the layer at the release but reports a drop over no open row when the layer has
 * finished settling.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useReorder } from '@/active-workout/drag/useReorder';
import type { ReorderItem, ReorderLayerHandle } from '@/workout-ui/lift/reorderTypes';

/**
 * Null members make a plain exercise; a list of names makes a superset, with each name serving as
 * key, label and name.
 */
const item = (key: string, members: string[] | null = null): ReorderItem => ({
  key,
  name: key,
  sub: '',
  done: false,
  letter: members && 'А',
  members: members?.map(name => ({ key: name, label: name, name, zone: null })) ?? null,
});
/**
 * The superset shares the key b with its first member, so b alone is ambiguous and the inner flag
 * tells which of the two is lifted. The slots of the units are a 0, b 1, d 2.
 */
const ITEMS = [item('a'), item('b', ['b', 'c']), item('d')];

type Place = Partial<ReorderLayerHandle>;
/**
 * The slot stays at its default of 0 here, so a pull to 1 also shows that pulled is asked before
 * slot.
 */
const OUTSIDE: Place = { pulled: () => 1 };
const at = (slot: number): Place => ({ slot: () => slot });

async function start(items = ITEMS) {
  const onDrop = jest.fn();
  const { result, rerender } = await renderHook(
    (props: { items: ReorderItem[]; onDrop: () => void }) =>
      useReorder({ ...props, enabled: true, canJoin: () => true }),
    { initialProps: { items, onDrop } },
  );
  let land = () => undefined as void;
  return {
    onDrop,
    rerender,
    // Read through result.current at each call, since the drag changes with renders, while lift
    // and joinable can be taken once because the hook keeps them.
    drag: () => result.current.drag,
    lift: result.current.lift,
    joinable: result.current.joinable,
    /** The layer with the card where the test wants it. */
    put: (place: Place) => {
      const handle = {
        move: () => undefined,
        slot: () => 0,
        join: () => null,
        pulled: () => null,
      };
      // Keeps the callback instead of calling it, which leaves the card in flight until land runs
      // it.
      const settle = (done: () => void) => void (land = done);
      result.current.layerRef.current = { ...handle, settle, ...place };
    },
    land: () => act(() => land()),
  };
}

test.each([
  ['a unit', 'd', false, at(0), { kind: 'move', key: 'd', to: 0 }],
  ['a unit at its old place', 'd', false, at(2), null],
  ['a superset by its first member', 'b', false, at(0), { kind: 'move', key: 'b', to: 0 }],
  ['the first member itself', 'b', true, at(1), { kind: 'member', key: 'b', to: 1 }],
  ['a member outside', 'c', true, OUTSIDE, { kind: 'pull', key: 'c', to: 1 }],
] as const)('dropping %s', async (_, key, inner, place, drop) => {
  const { lift, put, land, onDrop, drag } = await start();
  await act(() => lift(key, { inner }).begin(300));
  put(place);
  await act(() => lift(key, { inner }).end(true));
  expect(onDrop).not.toHaveBeenCalled();
  // A second lift during settling must be ignored; otherwise the drag would now show a instead of
  // the dropped key.
  await act(() => lift('a').begin(300));
  expect(drag()).toMatchObject({ key });
  await land();
  expect(drag()).toBeNull();
  expect(onDrop.mock.calls).toEqual(drop ? [[drop]] : []);
});

test.each([
  ['a', false, 'join'],
  ['c', true, 'transfer'],
] as const)('a release over an open row reports at once', async (key, inner, kind) => {
  const { lift, put, onDrop } = await start();
  await act(() => lift(key, { inner }).begin(300));
  // Both answers are given on purpose: for c, join has to win over the pull to 0. No land follows,
  // as the report may not wait for settling.
  put({ join: () => ({ onto: 'd', place: 1 }), pulled: () => 0 });
  await act(() => lift(key, { inner }).end(true));
  expect(onDrop).toHaveBeenCalledWith({ kind, key, onto: 'd', place: 1 });
});

test.each([
  ['an exercise', 'a', false, true],
  ['a member of a superset, also the first', 'b', true, true],
  ['no whole superset', 'b', false, false],
] as const)('%s can join another exercise', async (_, key, inner, can) => {
  const { lift, joinable } = await start();
  await act(() => lift(key, { inner }).begin(300));
  // The fake canJoin agrees to everything, so a false here comes from the hook's own rule about
  // whole supersets.
  expect(joinable(key, 'd')).toBe(can);
});

test('nothing is lifted alone, and a press taken away from the finger reports nothing', async () => {
  const alone = await start([item('a')]);
  await act(() => alone.lift('a').begin(300));
  expect(alone.drag()).toBeNull();

  const { lift, put, land, onDrop, rerender } = await start();
  await act(() => lift('d').begin(300));
  put(at(0));
  // A failed press still settles, but with no drop to report, although slot 0 differs from d's old
  // slot 2.
  await act(() => lift('d').end(false));
  await land();
  expect(onDrop).not.toHaveBeenCalled();

  const later = jest.fn();
  const gesture = lift('d');
  await rerender({ items: ITEMS, onDrop: later });
  // The same gesture object must survive new inputs, and the drop below must reach the new
  // callback.
  expect(lift('d')).toBe(gesture);
  await act(() => gesture.begin(300));
  await act(() => gesture.end(true));
  await land();
  expect(later).toHaveBeenCalledWith({ kind: 'move', key: 'd', to: 0 });
});
