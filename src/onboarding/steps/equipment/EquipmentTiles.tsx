import { StyleSheet, View } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Pressable } from '@/foundation/ui/Pressable';
import { useIsInSheet } from '@/foundation/ui/sheet/useIsInSheet';
import { Text } from '@/foundation/ui/Text';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import type { EquipmentItem } from '@/records/workoutRecords';
import { equipmentItems } from '@/training-data/goals/questionnaire';

interface EquipmentTilesProps {
  items: readonly EquipmentItem[];
  onPress: (item: EquipmentItem) => void;
}

export function EquipmentTiles({ items, onPress }: EquipmentTilesProps) {
  const { ink } = useTheme();
  const look = useOnboardingStyles();
  const inSheet = useIsInSheet() && look.optionInSheet;
  const whole = useLargeText() && styles.whole;
  return (
    <View style={styles.tiles}>
      {equipmentItems.map(({ id, label }) => (
        <Pressable
          key={id}
          accessibilityRole="checkbox"
          aria-checked={items.includes(id)}
          pressedLook="filled"
          onPress={() => onPress(id)}
          style={[look.option, inSheet, styles.tile, whole, items.includes(id) && look.optionOn]}
        >
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.8}
            style={[styles.label, ink.text]}
          >
            {label}
          </Text>
          <ChoiceMark on={items.includes(id)} form="box" size={22} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tile: {
    minHeight: 56,
    flexBasis: '45%',
    flexGrow: 1,
    maxWidth: '49%',
    paddingHorizontal: 12,
    paddingVertical: 8,
    gap: 8,
  },
  whole: { flexBasis: '100%', maxWidth: '100%' },
  label: { flex: 1, ...face('bold', 15) },
});
