/*
 * Runs a drag: it feeds finger moves, measures and scroll frames into the pure motion functions
 * and applies what they return. The live state sits in a closure outside React, and a single
 * function accepts each new one. That function writes the shared values every time, but renders
 * and gives a tap only when the rows themselves change. The hook makes the closure once per mount,
 * hands it the latest scene after each render, and runs its frame loop until unmount.
 */
import { useEffect, useLayoutEffect, useState } from 'react';
import {
  Easing,
  ReduceMotion,
  type SharedValue,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import {
  type DragScene,
  type DragState,
  hiddenEdges,
  liftedState,
} from '@/active-workout/drag/dragLayout';
import {
  dragFeedback,
  withDropTarget,
  withJoinTarget,
  landingTop,
  movedState,
  placedOnceMeasured,
  autoScrolledState,
} from '@/active-workout/drag/dragMotion';
import type { Reorder } from '@/active-workout/drag/useReorder';
import { useReduceMotion } from '@/foundation/settings/useA11y';
import { lightTap, selectionTap } from '@/platform/haptics';
import type { ReorderLayerHandle } from '@/workout-ui/lift/reorderTypes';

/**
 * How long the finger must stay on one row before it opens for joining.
 */
const HOVER_MS = 300;
/**
 * The longest wait for the card to land before the drag is finished anyway.
 */
const LANDING_MS = 400;
const SPRING = { stiffness: 300, damping: 30, mass: 1 };
const OUT = Easing.out(Easing.cubic);

/** What the layer draws of the drag, and how long its rows take to get there. */
interface Shown {
  state: DragState;
  ms: number;
}

/**
 * Values written here and read by the layer's animated styles, so that they change without a
 * render.
 */
interface Moved {
  rowsY: SharedValue<number>;
  cardY: SharedValue<number>;
  /** From 0, at rest, to 1, in the hand. */
  raised: SharedValue<number>;
  opacity: SharedValue<number>;
}

/** Moves the layer with the finger; only what changes its rows redraws it. */
export function useDragMotion({ layerRef, startY }: Reorder, scene: DragScene) {
  const reduceMotion = useReduceMotion();
  const rowsY = useSharedValue(0);
  const cardY = useSharedValue(0);
  const raised = useSharedValue(0);
  const opacity = useSharedValue(0);
  // Read only on the first render; later changes of the scene reach the motion through its update.
  const [first] = useState(() => liftedState(scene.drag, startY.current));
  const [shown, show] = useState<Shown>({ state: first, ms: 0 });
  const [motion] = useState(() =>
    createMotion(first, scene, { rowsY, cardY, raised, opacity }, show),
  );
  // There is no dependency list on purpose: after every render the closure must see the current
  // scene before the next move or frame.
  useLayoutEffect(() => motion.update(scene, reduceMotion));
  useLayoutEffect(() => {
    layerRef.current = motion.handle;
    return () => void (layerRef.current = null);
  }, [layerRef, motion]);
  useEffect(() => motion.run(), [motion]);

  return { ...shown, rowsY, cardY, raised, opacity, motion };
}

function createMotion(
  first: DragState,
  firstScene: DragScene,
  { rowsY, cardY, raised, opacity }: Moved,
  show: (shown: Shown) => void,
) {
  let state = first;
  let scene = firstScene;
  let reduceMotion = false;
  let hover: ReturnType<typeof setTimeout> | undefined;
  let landing = false;

  function take(next: DragState) {
    const before = state;
    // The same object means nothing changed, which is the usual case for an idle frame. Once
    // landing has begun nothing is accepted, or a late move would pull the card off its way.
    if (next === before || landing) return;
    state = next;
    // Scrolling down by an offset moves the rows up, hence the sign.
    rowsY.set(-next.offset);
    cardY.set(next.cardTop);
    // The timer starts again only when the row under the finger changes, so small moves over one
    // row don't delay its opening.
    if (next.over !== before.over) rest(next.over);
    if (next.placed && !before.placed) appear();
    if (!redraws(before, next, scene)) return;

    const { tap, ms } = dragFeedback(before, next);
    if (tap === 'light') lightTap();
    if (tap === 'selection') selectionTap();
    // On first placement the rows must stand in position at once, so no time is given.
    show({ state: next, ms: reduceMotion || !before.placed ? 0 : ms });
  }

  function rest(over: string | null) {
    clearTimeout(hover);
    // The state and scene are read when the timer fires, not when it is set, so the join uses the
    // latest slot and finger.
    if (over !== null) hover = setTimeout(() => take(withJoinTarget(state, scene)), HOVER_MS);
  }

  function appear() {
    // The fade stays when the phone asks for less movement, because it moves nothing.
    const fade = { easing: OUT, reduceMotion: ReduceMotion.Never };
    opacity.set(withTiming(1, { ...fade, duration: reduceMotion ? 120 : 220 }));
    raised.set(reduceMotion ? 1 : withTiming(1, { duration: 180, easing: OUT }));
  }

  function change(patch: Partial<DragState>) {
    const next = { ...state, ...patch };
    // Before placement a new measure may complete the set; afterwards it can shift the rows, so
    // the target is sought again.
    take(next.placed ? withDropTarget(next, scene) : placedOnceMeasured(next, scene));
  }

  function settle(done: () => void) {
    clearTimeout(hover);
    landing = true;
    // With reduced motion, or before the card was ever shown, there is no flight to wait for.
    if (reduceMotion || !state.placed) {
      done();
      return;
    }
    let over = false;
    // Called by the spring or by the timer, whichever comes first; the flag makes sure the drag is
    // finished once. The timer also covers a spring that was interrupted, for which the callback
    // reports no end.
    const finish = () => {
      if (!over) done();
      over = true;
    };
    setTimeout(finish, LANDING_MS);
    raised.set(withTiming(0, { duration: 200 }));
    cardY.set(
      withSpring(landingTop(state, scene), SPRING, ended => {
        // The callback runs on the UI thread, so the finish is sent back to the JavaScript thread.
        if (ended) scheduleOnRN(finish);
      }),
    );
  }

  const handle: ReorderLayerHandle = {
    move: finger => take(movedState(state, scene, finger)),
    slot: () => state.slot,
    join: () => state.join && { onto: state.join.key, place: state.join.place },
    pulled: () => (state.pulled ? state.slot : null),
    settle,
  };

  /** Keeps a height, or the top of a column, under the id of its row or line. */
  const measure = (id: string, size: number) => {
    // An equal size is ignored: a new sizes object causes a render, and a render may measure
    // again.
    if (state.sizes[id] !== size) change({ sizes: { ...state.sizes, [id]: size } });
  };

  /** Scrolls by itself until it is stopped. */
  const run = () => {
    // The variable is renewed each frame, so that stopping cancels the frame that is pending now.
    let frame = requestAnimationFrame(function next() {
      take(autoScrolledState(state, scene));
      frame = requestAnimationFrame(next);
    });
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(hover);
    };
  };

  const update = (nextScene: DragScene, lessMotion: boolean) => {
    scene = nextScene;
    reduceMotion = lessMotion;
  };

  return { handle, change, measure, run, update };
}

/**
 * Join and sizes are compared by identity, so they must be replaced only when they really change.
 * The finger, card position and offset alone cause no render; scrolling does so only when the
 * hidden edges change.
 */
function redraws(before: DragState, after: DragState, scene: DragScene): boolean {
  if (!after.placed) return false;
  const edges = hiddenEdges(before, scene);
  const now = hiddenEdges(after, scene);
  return (
    before.placed !== after.placed ||
    before.slot !== after.slot ||
    before.pulled !== after.pulled ||
    before.join !== after.join ||
    before.sizes !== after.sizes ||
    edges.up !== now.up ||
    edges.down !== now.down
  );
}
