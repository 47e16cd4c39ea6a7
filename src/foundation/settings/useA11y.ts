import { createContext, useContext } from 'react';

import type { AppSettings } from '@/foundation/settings/appSettings';
import {
  isLargeLayout,
  LARGE_TOUCH_SIZE,
  type TextRole,
  textScale,
} from '@/foundation/settings/textScale';
import { type ColorVision, modalAnimation } from '@/foundation/theme/palettes';
import { PLAIN_FLAGS, type SystemFlags } from '@/platform/systemFlags';

/** The phone's own settings and the app's together. */
export interface A11yState {
  system: SystemFlags;
  fontScale: number;
  boldText: boolean;
  highContrast: boolean;
  reduceTransparency: boolean;
  reduceMotion: boolean;
  bigButtons: boolean;
  colorVision: ColorVision;
  workoutBoost: AppSettings['textBoost'];
}

export const A11yContext = createContext<A11yState>({
  ...PLAIN_FLAGS,
  system: PLAIN_FLAGS,
  bigButtons: false,
  colorVision: 'normal',
  workoutBoost: 1,
});

export const WorkoutTextContext = createContext(false);

export function useA11y(): A11yState {
  return useContext(A11yContext);
}

export function useReduceMotion(): boolean {
  return useA11y().reduceMotion;
}

export function useModalAnimation<T extends 'slide' | 'fade'>(type: T): T | 'none' {
  return modalAnimation(type, useReduceMotion());
}

export function useTextScaleInputs(): { system: number; boost: number; bold: boolean } {
  const { fontScale, workoutBoost, boldText } = useA11y();
  const inWorkout = useContext(WorkoutTextContext);
  return { system: fontScale, boost: inWorkout ? workoutBoost : 1, bold: boldText };
}

export function useTextScale(role: TextRole = 'body'): number {
  const { system, boost } = useTextScaleInputs();
  return textScale(system, boost, role);
}

/** Whether the screen switches to its large-text layout. */
export function useLargeText(): boolean {
  const { system, boost } = useTextScaleInputs();
  return isLargeLayout(system, boost);
}

export function useTouchSize(min = 44): number {
  const { bigButtons } = useA11y();
  const large = useLargeText();
  return bigButtons || large ? Math.max(min, LARGE_TOUCH_SIZE) : min;
}
