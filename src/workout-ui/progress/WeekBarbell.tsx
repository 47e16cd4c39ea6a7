/*
 * Draws one week as an upright barbell in a fixed box of 23 by 36. `barParts` turns the week and
 * its goal into path strings, and the component fills them from the theme, or from `ICE` when the
 * week is frozen. Plates for workouts done, free slots and the next plate are separate paths, so
 * each can have its own colour.
 */
import { memo } from 'react';

import { inactiveColor } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';
import Svg, { Defs, LinearGradient, Path, Stop } from '@/platform/svg';
import type { WeekProps } from '@/workout-ui/progress/GoalRing';
import { barParts, ICE } from '@/workout-ui/progress/markShapes';

/** The "bars" look: an upright barbell with one plate for each workout. */
export const WeekBarbell = memo(function WeekBarbell({ week, goal }: WeekProps) {
  const theme = useTheme();
  const { colors } = theme;
  const empty = inactiveColor(theme);
  const id = useSvgId('bar');
  // Decides both the palette and the extra layers; `barParts` reads the same flag, so shapes and
  // colours agree.
  const { frozen } = week;
  // For a running week with 1 of 4 workouts, this gives one loaded plate, one `next` plate and two
  // slots.
  const parts = barParts(week, goal);
  const loaded = week.counted || week.inProgress ? colors.done : colors.controlBorder;
  // Paint order matters: the ice layers come after the bar, and the cap lies over the topmost
  // plate or slot.
  return (
    <Svg width={23} height={36} viewBox="0 0 23 36">
      {frozen && (
        <Defs>
          <LinearGradient id={`${id}b`} gradientUnits="userSpaceOnUse" x1={2} y1={0} x2={21} y2={0}>
            <Stop offset={0} stopColor={ICE.bar[0]} />
            <Stop offset={0.55} stopColor={ICE.bar[1]} />
            <Stop offset={1} stopColor={ICE.bar[2]} />
          </LinearGradient>
          <LinearGradient id={`${id}c`} x1="0%" y1="0%" x2="0%" y2="100%">
            <Stop offset={0} stopColor={ICE.cap[0]} />
            <Stop offset={1} stopColor={ICE.cap[1]} />
          </LinearGradient>
        </Defs>
      )}
      <Path d={parts.shaft} fill={frozen ? ICE.shaft : colors.controlBorder} />
      <Path d={parts.sleeve} fill={frozen ? ICE.sleeve : colors.faint} />
      <Path d={parts.collar} fill={frozen ? ICE.collar : colors.muted} />
      {parts.slots ? <Path d={parts.slots} fill={empty} /> : null}
      {parts.next ? (
        <Path d={parts.next} fill={empty} stroke={colors.muted} strokeWidth={0.9} />
      ) : null}
      {parts.loaded ? <Path d={parts.loaded} fill={loaded} /> : null}
      {frozen && (
        <>
          <Path d={parts.iceSlots} fill={ICE.slots} />
          <Path d={parts.iced} fill={`url(#${id}b)`} />
          <Path d={parts.glaze} fill={ICE.glaze} />
          <Path d={parts.cap} fill={`url(#${id}c)`} />
          <Path
            d={parts.capGlint}
            fill="none"
            stroke={ICE.capGlint}
            strokeWidth={0.6}
            strokeLinecap="round"
          />
        </>
      )}
    </Svg>
  );
});
