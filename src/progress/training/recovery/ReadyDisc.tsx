import { StyleSheet, View } from 'react-native';

import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { RECOVERY_LOOK } from '@/progress/training/recovery/recoveryLook';

/** Marks the day on which a muscle is ready; filled where it stands for muscles that are. */
export function ReadyDisc({ filled = false }: { filled?: boolean }) {
  const { colors } = useTheme();
  return (
    <View
      style={[
        styles.disc,
        filled
          ? { backgroundColor: colors.loadReady }
          : { backgroundColor: colors.panel, borderColor: colors.loadReady, borderWidth: 2 },
      ]}
    >
      <LineIcon
        path="M5 12l5 5 9-10"
        color={filled ? colors.onDone : colors.loadReady}
        size={11}
        stroke={3.6}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  disc: {
    ...centred,
    width: RECOVERY_LOOK.mark,
    height: RECOVERY_LOOK.mark,
    borderRadius: RECOVERY_LOOK.mark / 2,
  },
});
