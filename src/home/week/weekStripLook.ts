import type { Palette } from '@/foundation/theme/palettes';
import type { WeekStripDay } from '@/training-data/weekGlance';

export interface CellLook {
  bg: string;
  border: string;
  dashed: boolean;
  fg: string;
}

const NO_FILL = 'transparent';

/** `later` outlines the days of the week that are still to come. */
export function cellLook(
  day: Pick<WeekStripDay, 'kind' | 'step' | 'today' | 'past'>,
  colors: Palette,
  edge: string,
  later = edge,
): CellLook {
  const { text, faint, panel, panelSoft } = colors;
  if (day.kind === 'done') {
    const fill = colors.volumeSteps[day.step] ?? colors.volumeSteps[0];
    const fg = colors.onVolumeSteps[day.step] ?? colors.onVolumeSteps[0];
    return { bg: fill, border: fill, dashed: false, fg };
  }
  if (day.kind === 'plan') {
    return { bg: NO_FILL, border: colors.controlBorder, dashed: true, fg: text };
  }
  if (day.kind === 'missed') {
    return { bg: NO_FILL, border: colors.missedBorder, dashed: true, fg: faint };
  }
  if (day.today) return { bg: panel, border: text, dashed: false, fg: text };
  if (day.past) return { bg: panelSoft, border: panelSoft, dashed: false, fg: faint };
  return { bg: NO_FILL, border: later, dashed: false, fg: faint };
}
