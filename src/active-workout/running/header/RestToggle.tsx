import { StyleSheet, View } from 'react-native';

import { useTouchSize } from '@/foundation/settings/useA11y';
import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { trainingCardActions } from '@/foundation/ui/trainingCardActions';
import { TimerIcon } from '@/workout-ui/TimerIcon';

interface RestToggleProps {
  enabled: boolean;
  onToggle: () => void;
  onSettings: () => void;
}

/** On a colour brighter than this, dark ink is easier to see. */
const LIGHT = 0.6;

/** Whether a rest is timed. Holding it opens the settings of the rest. */
export function RestToggle({ enabled, onToggle, onSettings }: RestToggleProps) {
  const { colors } = useTheme();
  const touch = useTouchSize();
  const ink = luminance(colors.now) > LIGHT ? colors.background : '#ffffff';
  return (
    <Pressable
      {...trainingCardActions(onSettings, 'Настроить время отдыха')}
      accessibilityRole="switch"
      accessibilityLabel="Таймер отдыха"
      accessibilityHint="Зажмите, чтобы настроить время отдыха"
      aria-checked={enabled}
      onPress={onToggle}
      style={[styles.touch, { width: touch, height: touch }]}
    >
      <View
        style={[
          styles.ring,
          enabled
            ? { backgroundColor: colors.now, borderColor: colors.now }
            : { borderColor: colors.controlBorder },
        ]}
      >
        <TimerIcon size={18} color={enabled ? ink : colors.muted} off={!enabled} />
      </View>
    </Pressable>
  );
}

/** The brightness of "#rrggbb", from 0 to 1. */
function luminance(color: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map(at => parseInt(color.slice(at, at + 2), 16));
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255;
}

const styles = StyleSheet.create({
  touch: centred,
  ring: { ...centred, width: 36, height: 36, borderRadius: 18, borderWidth: 1.5 },
});
