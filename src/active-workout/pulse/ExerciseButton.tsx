import { Pressable, StyleSheet, View } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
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
      accessibilityRole="button"
      accessibilityLabel={`${name}, ${time}`}
      accessibilityHint="Выбрать упражнение"
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: colors.panelSoft, borderRadius: radius.md },
        pressed && styles.pressed,
      ]}
    >
      <Text style={[styles.name, { color: colors.text, flexBasis: room }]}>{name}</Text>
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
    fontFamily: fonts.bold,
    fontSize: 15,
    lineHeight: 21,
  },
  times: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  time: { fontFamily: fonts.semibold, fontSize: 13, lineHeight: 18 },
  pressed: { opacity: 0.7 },
});
