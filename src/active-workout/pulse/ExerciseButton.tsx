import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { ChevronDown } from '@/sets/SetIcons';

interface ExerciseButtonProps {
  name: string;
  time: string;
  onPress: () => void;
}

/** Shows the chosen exercise and opens the list of them. */
export function ExerciseButton({ name, time, onPress }: ExerciseButtonProps) {
  const { colors, radius } = useTheme();
  const room = 140 * useTextScale();
  return (
    <Pressable
      accessibilityLabel={`${name}, ${time}`}
      accessibilityHint="Выбрать упражнение"
      onPress={onPress}
      pressedLook="card"
      style={[styles.button, { backgroundColor: colors.panelSoft, borderRadius: radius.md }]}
    >
      <Text style={[styles.name, { color: colors.text, flexBasis: room }]}>{typo(name)}</Text>
      <View style={styles.times}>
        <Text style={[styles.time, tabular, { color: colors.done }]}>{time}</Text>
        <ChevronDown size={16} color={colors.done} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    paddingHorizontal: 14,
    paddingVertical: 10,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: 12,
    rowGap: 2,
  },
  name: {
    flexGrow: 1,
    flexShrink: 1,
    ...face('bold', 15),
  },
  times: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  time: face('semibold', 13),
});
