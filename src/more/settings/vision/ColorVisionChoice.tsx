import { StyleSheet, View } from 'react-native';

import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import type { ColorVision } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Group } from '@/foundation/ui/Group';
import { Pressable } from '@/foundation/ui/Pressable';
import { useRowDivider } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { ColorPreview } from '@/more/settings/vision/ColorPreview';

const CHOICES: readonly { value: ColorVision; title: string; hint?: string }[] = [
  { value: 'normal', title: 'Обычное' },
  {
    value: 'deutan',
    title: 'Дейтеранопия, протанопия',
    hint: 'Красный и зелёный трудно различить',
  },
  { value: 'tritan', title: 'Тританопия', hint: 'Синий и жёлтый трудно различить' },
];

export function ColorVisionChoice() {
  const { colors } = useTheme();
  const { settings, update } = useAppSettings();
  const line = useRowDivider();
  return (
    <Group>
      <View accessibilityRole="radiogroup" accessibilityLabel="Цветовое зрение">
        {CHOICES.map(({ value, title, hint }, index) => {
          const on = value === settings.colorVision;
          return (
            <Pressable
              key={value}
              accessibilityRole="radio"
              accessibilityLabel={title}
              accessibilityHint={hint}
              aria-checked={on}
              aria-selected={on}
              pressedLook="row"
              onPress={() => update({ colorVision: value })}
              style={[styles.row, index > 0 && line]}
            >
              <View style={styles.words}>
                <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
                {hint && <Text style={[styles.hint, { color: colors.muted }]}>{hint}</Text>}
              </View>
              <Radio on={on} />
            </Pressable>
          );
        })}
      </View>
      <View style={line}>
        <ColorPreview />
      </View>
    </Group>
  );
}

export function Radio({ on }: { on: boolean }) {
  const { colors } = useTheme();
  return <ChoiceMark on={on} color={colors.now} idle={colors.text} />;
}

const styles = StyleSheet.create({
  row: {
    minHeight: 58,
    paddingHorizontal: 16,
    paddingVertical: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  words: { flex: 1, gap: 2 },
  title: face('semibold', 15),
  hint: face('regular', 12),
});
