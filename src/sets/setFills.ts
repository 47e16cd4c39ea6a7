import { type FigureFills, workedFills } from '@/foundation/figure/figureFills';
import { exercisesWord, setsWord, plainSpaces } from '@/foundation/language/russian';
import type { Palette } from '@/foundation/theme/palettes';

/** A muscle in several lists takes the colour of the last. */
export function setFills(
  primary: readonly string[],
  secondary: readonly string[],
  colors: Palette,
  recovering: readonly string[] = [],
): FigureFills {
  return {
    ...workedFills(secondary, colors.muscleTargetSoft),
    ...workedFills(primary, colors.muscleTarget),
    ...workedFills(recovering, colors.figureRecovering),
  };
}

export function setCountText(exercises: number, sets: number): [exercises: string, sets: string] {
  return [plainSpaces(exercisesWord(exercises)), `${sets} ${setsWord(sets)}`];
}
