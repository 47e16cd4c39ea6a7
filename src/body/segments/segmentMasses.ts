import { signed } from '@/foundation/language/russian';
import { kgToShown } from '@/foundation/language/units';
import type { Palette } from '@/foundation/theme/palettes';
import type { SegmentReading } from '@/records/accountRecords';
import { groupMass, segmentMass } from '@/training-data/bodyNorms';

export const ZERO_CHANGE_TEXT = '0,0';

/** In the shown unit, without its name. */
export function changeText(kg: number): string {
  const text = signed(kgToShown(kg));
  return text === '0' ? ZERO_CHANGE_TEXT : text;
}

export const massChangeText = (now: number | null, before: number | null): string | null =>
  now === null || before === null ? null : changeText(now - before);

/** For muscle, where less is worse. */
export function muscleChangeColor(change: string, colors: Palette): string {
  if (change === ZERO_CHANGE_TEXT) return colors.faint;
  return change.startsWith('−') ? colors.worse : colors.text;
}

export interface GroupMuscleMass {
  group: 'arm' | 'trunk' | 'leg';
  /** Kilograms, of a pair the right side first; what the analyser did not give is left out. */
  masses: number[];
  change: string | null;
}

type Readings = readonly SegmentReading[] | null;

export function groupMuscleMasses(now: Readings, before: Readings): GroupMuscleMass[] {
  return (['arm', 'trunk', 'leg'] as const).map(group => {
    const keys = group === 'trunk' ? [group] : ([`right_${group}`, `left_${group}`] as const);
    return {
      group,
      masses: keys.flatMap(key => segmentMass(now, 'muscle', key) ?? []),
      change: massChangeText(groupMass(now, 'muscle', group), groupMass(before, 'muscle', group)),
    };
  });
}
