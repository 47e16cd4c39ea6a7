/*
 * Offers the left and the right side of a paired point as a radio group. It keeps no state: the
 * parent passes the chosen side and learns of a press through `onChange`.
 */
import { StyleSheet, View } from 'react-native';

import type { MeasuredSide } from '@/body/sizes/bodySizesStore';
import { pointLabel } from '@/body/sizes/girthPoints';
import { sideLabel, slotLabel } from '@/body/sizes/girthSlots';
import { useLargeText } from '@/foundation/settings/useA11y';
import { Chip } from '@/foundation/ui/Chip';

/**
 * Left comes first, unlike in `slotsOf` and in the pairs of words, where right does; labels are
 * therefore looked up by side and not by index.
 */
const SIDES: readonly MeasuredSide[] = ['left', 'right'];

interface SideChooserProps {
  point: string;
  value: MeasuredSide;
  onChange: (side: MeasuredSide) => void;
}

/** Which of a pair is measured. */
export function SideChooser({ point, value, onChange }: SideChooserProps) {
  // Large text puts the chips under each other, as two long words may not fit in one row.
  const large = useLargeText();
  return (
    <View
      accessibilityRole="radiogroup"
      accessibilityLabel={pointLabel(point)}
      style={[styles.sides, large && styles.stacked]}
    >
      {SIDES.map(side => (
        <Chip
          key={side}
          ticked
          label={sideLabel(side, false, point)}
          spoken={slotLabel({ point, side })}
          on={side === value}
          onPress={() => onChange(side)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  sides: { paddingTop: 16, flexDirection: 'row', gap: 8 },
  stacked: { flexDirection: 'column', alignItems: 'flex-start' },
});
