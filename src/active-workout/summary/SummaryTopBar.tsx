import { Pressable, StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { ChevronLeft } from '@/sets/SetIcons';

interface SummaryTopBarProps {
  onBack: () => void;
  onEdit?: () => void;
}

export function SummaryTopBar({ onBack, onEdit }: SummaryTopBarProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.bar}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Назад"
        onPress={onBack}
        style={({ pressed }) => [styles.button, styles.back, pressed && styles.pressed]}
      >
        <ChevronLeft color={colors.text} />
        <Text style={[styles.label, { color: colors.text }]}>Назад</Text>
      </Pressable>
      {onEdit && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Изменить тренировку"
          onPress={onEdit}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <Text style={[styles.label, { color: colors.now }]}>Изменить</Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 48,
    paddingHorizontal: 16,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
  },
  button: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 4 },
  // The arrow's own margin then lies outside the column of the page.
  back: { marginLeft: -6, paddingRight: 8 },
  label: { fontFamily: fonts.bold, fontSize: 16, lineHeight: 22 },
  pressed: { opacity: 0.6 },
});
