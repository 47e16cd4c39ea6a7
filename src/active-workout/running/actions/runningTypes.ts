import type { Href } from 'expo-router';

import type { CardScroll } from '@/active-workout/running/actions/cardScrollService';
import type { CardFlow } from '@/active-workout/running/useCardFlow';
import type { Store } from '@/foundation/store/store';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import type { WorkoutStore } from '@/records/workoutTypes';

/** One set of the active workout; the exercise is the workout's entry, not the catalogue's. */
export interface SetRef {
  exerciseId: string;
  setId: string;
}

/** What a button of the running workout does. */
export type ButtonAction =
  | { type: 'tick' | 'askWeight'; set: SetRef }
  | { type: 'goOn' | 'nextSet'; entryId: string }
  | { type: 'nextRound'; group: number }
  | { type: 'finish' | 'addExercise' };

export type ShownSheet =
  | { type: 'rest' | 'load' }
  | { type: 'exercise'; entryId: string }
  | { type: 'superset'; group: number }
  | { type: 'set'; set: SetRef }
  /** Here `exerciseId` is that of the catalogue. */
  | { type: 'oneRm' | 'technique'; exerciseId: string };

/** Where the user is on the screen. Nothing of it is stored. */
export interface ScreenState {
  sheet: ShownSheet | null;
  /** The set that the user moved to with a button of the rest. */
  focusedSetId: string | null;
  /** The set that follows without a rest in a superset's round. */
  chainNext: SetRef | null;
  /** A done set that is open for corrections. */
  editingSetId: string | null;
  /** The set whose weight field opens the keyboard. */
  weightSetId: string | null;
}

/** What the actions of the screen work with; everything is read at the moment of the action. */
export interface RunningActionInputs {
  workout: () => WorkoutStore;
  flow: () => CardFlow;
  screen: Store<ScreenState>;
  scroll: CardScroll;
  toast: (toast: ToastRequest) => void;
  /** Call when the user does what a hint teaches. */
  done: (hint: string) => void;
  /** Opens another screen over this one. */
  open: (screen: Href) => void;
  /** The cards lie in one scrolling column. */
  isPhone: () => boolean;
  /** Draws a change a moment later, after what was touched. */
  follow: (change: () => void) => void;
  /** The workout ends here and not on the watch. */
  onFinish: () => void;
}
