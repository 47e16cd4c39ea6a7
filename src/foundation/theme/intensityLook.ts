import { channels, type Palette } from '@/foundation/theme/palettes';
import type { IntensityLevel } from '@/records/workoutRecords';

/** In the order in which they are listed everywhere. */
export const INTENSITY_LEVELS: readonly IntensityLevel[] = ['light', 'medium', 'heavy'];

/** How many bars of the glyph are lit. */
export function intensityBars(level: IntensityLevel | number | null | undefined): number {
  if (typeof level === 'number') return level;
  return level ? INTENSITY_LEVELS.indexOf(level) + 1 : 0;
}

/** One colour for every level: they differ by their bars. */
export function intensityTone(palette: Palette, _level?: IntensityLevel | null): string {
  return palette.intensity;
}

/** The colour with another opacity; what is neither "#rrggbb" nor rgb(…) comes back unchanged. */
export function withAlpha(color: string, alpha: number): string {
  const [red, green, blue] = channels(color) ?? [];
  return red === undefined ? color : `rgba(${[red, green, blue, alpha].join(', ')})`;
}
