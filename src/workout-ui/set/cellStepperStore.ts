import { createStore, type Store } from '@/foundation/store/store';
import type { SetColumn } from '@/workout-ui/set/setTable';

/** The cell that is being edited, as the bar over the keyboard knows it. */
export interface CellStepperTarget {
  id: number;
  kind: SetColumn;
  value: number | null;
  weightStepKg: number | null;
  apply: (value: number) => void;
  refocus: () => void;
}

/** What cells tell the bar. */
export interface CellEditCallbacks {
  focus: (target: CellStepperTarget) => void;
  change: (id: number, value: number | null) => void;
  blur: (id: number) => void;
}

export interface CellStepper extends CellEditCallbacks {
  store: Store<{ target: CellStepperTarget | null }>;
  close: () => void;
}

/** Time to go on to another cell before the bar disappears. */
const CLEAR_MS = 250;

export function createCellStepper(): CellStepper {
  const store = createStore<{ target: CellStepperTarget | null }>({ target: null });
  let clearing: ReturnType<typeof setTimeout> | undefined;
  const close = () => clearTimeout(clearing);
  return {
    store,
    close,
    focus(target) {
      close();
      store.set({ target });
    },
    change(id, value) {
      const { target } = store.get();
      if (target?.id === id && target.value !== value) store.set({ target: { ...target, value } });
    },
    blur(id) {
      close();
      clearing = setTimeout(() => {
        if (store.get().target?.id === id) store.set({ target: null });
      }, CLEAR_MS);
    },
  };
}

/** Which of the three common weight steps is in use, for every exercise until the app ends. */
export const stepChoiceStore = createStore({ index: 1 });

interface LeftCell {
  place: string;
  /** Null if nothing was typed. */
  text: string | null;
  at: number;
}

/** Only a cell that another layout draws within this time takes up the text. */
const RETURN_MS = 1000;

let left: LeftCell | null = null;

/**
 * Call when a cell disappears while somebody types in it: the window was folded, or the row is
 * gone.
 */
export function saveUnfinishedText(place: string, text: string | null): void {
  left = { place, text, at: performance.now() };
}

/** What was being typed at this place of another layout. */
export function restoreTypedText(place: string): LeftCell | null {
  if (left?.place !== place || performance.now() - left.at > RETURN_MS) return null;
  const cell = left;
  left = null;
  return cell;
}

let settleOpen: (() => void) | null = null;

/**
 * Tells how to take over the text of the cell that is being edited. Returns the function that ends
 * this.
 */
export function registerOpenCell(settle: () => void): () => void {
  settleOpen = settle;
  return () => {
    if (settleOpen === settle) settleOpen = null;
  };
}

export const isCellOpen = (): boolean => settleOpen !== null;

/** Takes over what is typed; the cell keeps the focus. */
export function commitOpenCell(): void {
  settleOpen?.();
}
