import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { type BodyTileValue, sharedPreviousMeasurement, tileValues } from '@/body/tab/bodyTiles';
import { tileTexts } from '@/body/tab/tileTexts';
import { NBSP } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { hintProps, readAsProps } from '@/platform/accessibility';
import type { Measurement } from '@/records/accountRecords';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface TilesProps {
  measurements: readonly Measurement[];
  selected: Measurement;
}

export const Tiles = memo(function Tiles({ measurements, selected }: TilesProps) {
  const tiles = tileValues(measurements, measurements.indexOf(selected));
  const isShared = sharedPreviousMeasurement(tiles, selected.id) !== null;
  return (
    <View style={styles.tiles}>
      {tiles.map(tile => (
        <Tile key={tile.key} tile={tile} selectedId={selected.id} isShared={isShared} />
      ))}
    </View>
  );
});

interface TileProps {
  tile: BodyTileValue;
  selectedId: string;
  /** All tiles compare with one measurement, whose day stands elsewhere. */
  isShared: boolean;
}

function Tile({ tile, selectedId, isShared }: TileProps) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const shown = tileTexts(tile, selectedId, isShared);
  const note = tile.cur ? tile.note : undefined;
  const ink = shown.worse ? colors.worse : shown.changed ? colors.text : colors.faint;
  return (
    <View
      {...readAsProps(shown.spoken)}
      accessibilityHint={note}
      {...hintProps(note)}
      style={[text.panel, styles.tile]}
    >
      <View style={[text.rowBetween, styles.head]}>
        <Text style={[styles.label, { color: colors.muted }]}>{tile.label}</Text>
        {shown.date !== '' && <Text style={text.small}>{shown.date}</Text>}
      </View>
      <Text style={[styles.value, tabular, { color: colors.text }]}>
        {shown.value}
        {shown.unit !== '' && <Text style={text.small}>{NBSP + shown.unit}</Text>}
      </Text>
      <Text style={[styles.change, tabular, { color: ink }]}>
        {shown.change}
        {shown.worse && <Text style={styles.regular}> · хуже</Text>}
        {note && <Text style={[styles.regular, { color: colors.faint }]}>{` · ${note}`}</Text>}
      </Text>
      {shown.comparison !== '' && <Text style={text.small}>{shown.comparison}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: { flexGrow: 1, flexBasis: '40%', gap: 2 },
  // Large words stand under one another.
  head: { flexWrap: 'wrap', columnGap: 8 },
  label: { flexShrink: 1, ...face('semibold', 13) },
  value: face('heavy', 24),
  change: face('bold', 13),
  regular: face('regular', 13),
});
