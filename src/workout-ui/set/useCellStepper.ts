import { createContext, useContext } from 'react';

import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type {
  CellStepper,
  CellEditCallbacks,
  CellStepperTarget,
} from '@/workout-ui/set/cellStepperStore';

/** Carries the stepper, not its target: a cell isn't drawn again when another one is edited. */
export const CellStepperContext = createContext<CellStepper | null>(null);

const NO_TARGET = createStore<{ target: CellStepperTarget | null }>({ target: null });

/** None outside a provider: cells then work without the bar. */
export function useCellStepper(): CellEditCallbacks | null {
  return useContext(CellStepperContext);
}

export function useCurrentStepperTarget() {
  return useStore(useContext(CellStepperContext)?.store ?? NO_TARGET, state => state.target);
}

/** Whether a number cell is being edited, so that the screen makes room for the bar. */
export function useCellEditing(): boolean {
  const store = useContext(CellStepperContext)?.store ?? NO_TARGET;
  return useStore(store, state => state.target !== null);
}
