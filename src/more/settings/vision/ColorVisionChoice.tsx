import { StyleSheet, View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { loadFills } from '@/foundation/figure/figureFills';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { face, inRow } from '@/foundation/theme/face';
import type { ColorVision } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Group } from '@/foundation/ui/Group';
import { Pressable } from '@/foundation/ui/Pressable';
import { useRowDivider } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { useBodySex } from '@/session/useBodySex';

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
  const { ink } = useTheme();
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
                <Text style={[styles.title, ink.text]}>{title}</Text>
                {hint && <Text style={[styles.hint, ink.muted]}>{hint}</Text>}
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

const SAMPLE = [
  { groups: ['quads', 'calves'], level: 'light' },
  { groups: ['chest', 'front_delts'], level: 'medium' },
  { groups: ['biceps', 'forearms'], level: 'heavy' },
] as const;

const LEGEND = [
  ['loadReady', 'лёгкая · готова'],
  ['loadAlmost', 'средняя · отдыхает'],
  ['loadHeavy', 'тяжёлая'],
  ['now', 'сейчас'],
] as const;

/** The colours of load as the chosen palette shows them. */
export function ColorPreview() {
  const { colors, ink, radius } = useTheme();
  const sex = useBodySex();
  return (
    <View style={styles.preview}>
      <View style={[styles.tile, { backgroundColor: colors.figureTile, borderRadius: radius.md }]}>
        <BodyFigure
          accessibilityLabel="Пример: нагрузка на мышцы в выбранной палитре"
          fills={loadFills(SAMPLE, colors)}
          sex={sex}
          height={96}
          gap={6}
        />
      </View>
      <View style={styles.legend}>
        {LEGEND.map(([color, text]) => (
          <View key={color} style={styles.line}>
            <View style={[styles.swatch, { backgroundColor: colors[color] }]} />
            <Text style={[styles.text, ink.muted]}>{text}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { ...inRow, minHeight: 58, paddingHorizontal: 16, paddingVertical: 10, gap: 12 },
  words: { flex: 1, gap: 2 },
  title: face('semibold', 15),
  hint: face('regular', 12),
  preview: { ...inRow, padding: 16, flexWrap: 'wrap', gap: 16 },
  tile: { paddingHorizontal: 16, paddingVertical: 10 },
  legend: { gap: 6 },
  line: { ...inRow, gap: 8 },
  swatch: { width: 12, height: 12, borderRadius: 3 },
  text: face('regular', 13),
});
