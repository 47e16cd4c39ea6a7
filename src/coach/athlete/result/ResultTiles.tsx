import { StyleSheet, View } from 'react-native';

import type { AthleteResult } from '@/coach/athlete/result/resultAgainstPlan';
import { formatRu } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';

export function ResultTiles({ result }: { result: AthleteResult }) {
  const { ink } = useTheme();
  const crowded = useIsCrowded();
  const { done, planned, minutes, volumeKg } = result;
  const tiles = [
    ['подходы', `${done} из ${planned}`],
    ['время', minutes ? `${minutes} мин` : '—'],
    ['объём', volumeKg ? `${formatRu(volumeKg)} кг` : '—'],
  ] as const;
  return (
    <View style={crowded ? styles.stacked : styles.tiles}>
      {tiles.map(([label, value]) => (
        <Panel key={label} accessible style={!crowded && styles.tile}>
          <Text
            numberOfLines={crowded ? undefined : 1}
            adjustsFontSizeToFit={!crowded}
            minimumFontScale={0.7}
            style={[styles.value, ink.text]}
          >
            {value}
          </Text>
          <Text style={[styles.label, ink.muted]}>{label}</Text>
        </Panel>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: 8 },
  stacked: { gap: 8 },
  tile: { flex: 1, minWidth: 0, paddingHorizontal: 12 },
  value: { ...face('heavy', 18), fontVariant: ['tabular-nums'] },
  label: face('regular', 13),
});
