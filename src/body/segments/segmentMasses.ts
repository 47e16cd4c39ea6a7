import { signed } from '@/foundation/language/russian';
import { kgToShown } from '@/foundation/language/units';
import type { Palette } from '@/foundation/theme/palettes';
import type { SegmentReading } from '@/records/accountRecords';
import { groupMass, segmentMass } from '@/training-data/bodyNorms';

/** In the shown unit, without its name. */
interface MassChange {
  text: string;
  direction: 'same' | 'more' | 'less';
}

export function massChange(now: number | null, before: number | null): MassChange | null {
  if (now === null || before === null) return null;
  const change = kgToShown(now - before);
  const text = signed(change);
  if (text === '0') return { text: '0,0', direction: 'same' };
  return { text, direction: change > 0 ? 'more' : 'less' };
}

/** For muscle, where less is worse. */
export function changeColor({ direction }: MassChange, colors: Palette): string {
  if (direction === 'same') return colors.faint;
  return direction === 'less' ? colors.worse : colors.text;
}

export interface GroupMuscle {
  group: 'arm' | 'trunk' | 'leg';
  /** Kilograms, of a pair the right side first; what the analyser did not give is left out. */
  masses: number[];
  change: MassChange | null;
}

type Readings = readonly SegmentReading[] | null;

export function groupMuscles(now: Readings, before: Readings): GroupMuscle[] {
  return (['arm', 'trunk', 'leg'] as const).map(group => {
    const keys = group === 'trunk' ? [group] : ([`right_${group}`, `left_${group}`] as const);
    return {
      group,
      masses: keys.flatMap(key => segmentMass(now, 'muscle', key) ?? []),
      change: massChange(groupMass(now, 'muscle', group), groupMass(before, 'muscle', group)),
    };
  });
}
