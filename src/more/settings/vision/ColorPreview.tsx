import { StyleSheet, View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { loadFills } from '@/foundation/figure/figureFills';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useBodySex } from '@/session/useBodySex';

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
  const { colors, radius } = useTheme();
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
          idle={colors.figureIdle}
          off={colors.figureOff}
        />
      </View>
      <View style={styles.legend}>
        {LEGEND.map(([color, text]) => (
          <View key={color} style={styles.line}>
            <View style={[styles.swatch, { backgroundColor: colors[color] }]} />
            <Text style={[styles.text, { color: colors.muted }]}>{text}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  preview: { padding: 16, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 16 },
  tile: { paddingHorizontal: 16, paddingVertical: 10 },
  legend: { gap: 6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  swatch: { width: 12, height: 12, borderRadius: 3 },
  text: face('regular', 13),
});
