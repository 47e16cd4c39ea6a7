import { layout } from '@/foundation/theme/palettes';
import {
  FOLD7_CONTENT_WIDTH,
  foldContentWidth,
  foldModeFor,
  scaledPaneWidth,
} from '@/foundation/windowSize';

export interface CoachPaneLayout {
  /** Where the five sections stand: at the left or at the bottom. */
  placement: 'rail' | 'bottom';
  listWidth: number;
}

/** Screens of one athlete that the list stands beside. */
export const coachPaneRoutes: readonly string[] = [
  'athlete',
  'athlete-set',
  'athlete-assign',
  'athlete-copy',
  'athlete-result',
];

/** The room for an athlete's screen. */
export function athleteScreenWidth(width: number, height: number): number {
  const list = coachPanes(width, height)?.listWidth ?? 0;
  return Math.min(layout.maxContentWidth, foldContentWidth(width, height) - list);
}

const SCREEN_MIN = 280;

/** The athletes' list beside an athlete's screen; none on phones. */
export function coachPanes(width: number, height: number): CoachPaneLayout | undefined {
  const mode = foldModeFor(width, height);
  if (mode === 'phone') return undefined;
  const content = foldContentWidth(width, height);
  const list = scaledPaneWidth(350, content, { at: FOLD7_CONTENT_WIDTH[mode], min: 240, max: 420 });
  return {
    placement: mode === 'foldLandscape' ? 'rail' : 'bottom',
    listWidth: Math.min(content - SCREEN_MIN, list),
  };
}
