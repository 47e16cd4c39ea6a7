import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { readAsProps } from '@/platform/accessibility';
import {
  changeWords,
  type WeekPair,
  weekStats,
  type WeekTile,
} from '@/progress/training/weekStats';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** This week against the same part of the last one. */
export const WeekTiles = memo(function WeekTiles({ week }: { week: WeekPair }) {
  const text = useProgressStyles();
  const large = useLargeText();
  const TileShape = large ? LargeTile : Tile;
  return (
    <View style={styles.block}>
      <Text style={text.overline}>{typo('ЭТА НЕДЕЛЯ · К ПРОШЛОЙ')}</Text>
      <View style={large ? styles.stack : text.tileGrid3}>
        {weekStats(week).map(tile => (
          <TileShape key={tile.label} tile={tile} />
        ))}
      </View>
    </View>
  );
});

const spokenTile = ({ label, value, delta }: WeekTile) =>
  `${label}: ${value}, к прошлой неделе ${delta}`;

function Tile({ tile }: { tile: WeekTile }) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  return (
    <View {...readAsProps(spokenTile(tile))} style={text.tile}>
      <Text numberOfLines={1} adjustsFontSizeToFit style={text.small}>
        {tile.label}
      </Text>
      <Text numberOfLines={1} adjustsFontSizeToFit style={text.tileValue}>
        {tile.value}
      </Text>
      <Text numberOfLines={1} style={[text.tileDelta, tile.bad && ink.worse]}>
        {tile.delta}
      </Text>
    </View>
  );
}

function LargeTile({ tile }: { tile: WeekTile }) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  return (
    <View {...readAsProps(spokenTile(tile))} style={[text.tile, styles.fullWidth]}>
      <Text style={[styles.label, ink.text]}>{tile.label}</Text>
      <Text style={text.tileValue}>{tile.value}</Text>
      <Text style={[styles.change, tile.bad ? ink.worse : ink.text]}>
        {changeWords(tile.delta)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: 8 },
  stack: { gap: 8 },
  fullWidth: { flexGrow: 0, flexShrink: 0, flexBasis: 'auto' },
  label: face('bold', 13),
  change: { marginTop: 2, fontVariant: ['tabular-nums'], ...face('regular', 13) },
});
