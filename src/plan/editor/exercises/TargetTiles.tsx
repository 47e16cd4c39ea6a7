import { StyleSheet, View } from 'react-native';

import { plainSpaces } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import type { TargetTile } from '@/plan/editor/exercises/targetTiles';

/** Characters that a third of a phone's width holds. */
const ROOM = 8;
/** Texts up to this length, such as "102,5–107,5", stay on one line; a range of times is longer. */
const WHOLE = 11;

interface TargetTilesProps {
  tiles: readonly TargetTile[];
  /** Without it the numbers can only be read. */
  onPress?: () => void;
}

/** The planned numbers side by side; one press opens them all. */
export function TargetTiles({ tiles, onPress }: TargetTilesProps) {
  const { colors, ink, radius } = useTheme();
  const large = useLargeText();
  const crowded = useIsCrowded();
  return (
    <Pressable
      accessibilityLabel={plainSpaces(
        tiles.map(({ label, value }) => `${label}: ${value}`).join(', '),
      )}
      accessibilityHint={onPress && 'Изменить подходы, повторы и вес'}
      disabled={!onPress}
      pressedLook="card"
      onPress={onPress}
      style={[styles.tiles, large && styles.stacked]}
    >
      {tiles.map(({ label, value }) => (
        <View
          key={label}
          style={[
            styles.tile,
            large && styles.line,
            { backgroundColor: colors.panelSoft, borderRadius: radius.md },
          ]}
        >
          <Text numberOfLines={1} style={[styles.label, ink.muted]}>
            {label}
          </Text>
          <Text
            numberOfLines={crowded && value.length <= WHOLE ? 1 : 2}
            adjustsFontSizeToFit={crowded && value.length <= WHOLE}
            minimumFontScale={0.5}
            style={[
              styles.value,
              value.length > ROOM && !crowded && styles.long,
              tabular,
              ink.text,
            ]}
          >
            {value}
          </Text>
        </View>
      ))}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: 6 },
  stacked: { flexDirection: 'column' },
  tile: { flex: 1, minWidth: 0, minHeight: 56, paddingHorizontal: 10, paddingVertical: 8, gap: 2 },
  line: { ...inRow, flex: 0, justifyContent: 'space-between' },
  label: face('regular', 12),
  value: face('heavy', 16),
  long: face('heavy', 13, 22),
});
