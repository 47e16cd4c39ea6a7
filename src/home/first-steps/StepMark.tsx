import { StyleSheet, View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import type { FirstStep } from '@/hints/firstSteps';

const SIZE = 26;

/** Done, the one to take next, or still to come. */
export function StepMark({ state }: Pick<FirstStep, 'state'>) {
  const { colors } = useTheme();
  if (state === 'done') {
    return (
      <View aria-hidden style={[styles.mark, { backgroundColor: colors.done }]}>
        <CheckIcon size={14} color={colors.onDone} />
      </View>
    );
  }
  const next = state === 'cur' && { borderWidth: 2.5, borderColor: colors.now };
  return (
    <View aria-hidden style={[styles.mark, next]}>
      {!next && <DashedOutline color={colors.controlBorder} radius={SIZE / 2} />}
    </View>
  );
}

const styles = StyleSheet.create({
  mark: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
