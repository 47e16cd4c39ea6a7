import { StyleSheet, View } from 'react-native';

import { NBSP, plural, typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** Tells somebody who has never done the exercise how to choose the weight. */
function firstTimeText(reps: number): string {
  const times = reps + NBSP + plural(reps, 'повтор', 'повтора', 'повторов');
  return typo(`Выберите вес, с которым сможете сделать ${times} с запасом.`);
}

interface FirstTimeLineProps {
  reps: number;
  /** Where it points: from the left edge, or from the right one when negative; null for nowhere. */
  at: number | null;
}

const TAIL = 12;

/** How to choose the very first weight. */
export function FirstTimeLine({ reps, at }: FirstTimeLineProps) {
  const { colors, ink } = useTheme();
  return (
    <View
      style={[styles.plate, at !== null && styles.pointing, { backgroundColor: colors.panelSoft }]}
    >
      {at !== null && (
        <View
          aria-hidden
          style={[
            styles.tail,
            { backgroundColor: colors.panelSoft },
            { [at >= 0 ? 'left' : 'right']: Math.abs(at) - TAIL / 2 },
          ]}
        />
      )}
      <Text style={[styles.text, ink.muted]}>{firstTimeText(reps)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  plate: { paddingHorizontal: 12, paddingVertical: 10, borderRadius: 12 },
  pointing: { marginTop: 6, marginBottom: 10 },
  tail: {
    position: 'absolute',
    bottom: -TAIL / 2 + 2,
    width: TAIL,
    height: TAIL,
    transform: [{ rotate: '45deg' }],
  },
  text: face('semibold', 13),
});
