import { Pressable, StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';

import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/icons/Glyphs';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';
import type { IntensityLevel } from '@/records/workoutRecords';
import { intensityLabels } from '@/training-data/trainingMath';
import { IntensityGlyph } from '@/workout-ui/WorkoutAtoms';

interface IntensityPillProps {
  level: IntensityLevel;
  suggested: boolean;
  auto: boolean;
  /** Without it the pill only shows the level. */
  onPress?: () => void;
}

export function IntensityPill({ level, suggested, auto, onPress }: IntensityPillProps) {
  const { colors } = useTheme();
  const label = intensityLabels[level];
  const note = suggested ? 'предложено' : auto ? 'авто' : null;
  const spoken = [
    `${suggested ? 'Предложена интенсивность' : 'Интенсивность'} ${label.toLowerCase()}`,
    !suggested && auto ? ', выбрана автоматически' : '',
    suggested ? ', выбрать' : ', изменить',
  ].join('');
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={spoken}
      disabled={!onPress}
      onPress={onPress}
      hitSlop={{ top: 4, bottom: 4 }}
      style={({ pressed }) => [
        styles.pill,
        !note && { backgroundColor: colors.panelSoft },
        pressed && styles.pressed,
      ]}
    >
      {note && <DashedOutline color={colors.controlBorder} radius={18} width={1} />}
      <IntensityGlyph level={level} />
      <Text style={[styles.level, { color: colors.text }]}>{label}</Text>
      {note && <Text style={[styles.note, { color: colors.muted }]}>{note}</Text>}
    </Pressable>
  );
}

/** Points down; turned over when what it opens is open. */
export function Chevron({ color, open }: { color: string; open: boolean }) {
  return (
    <View style={open && styles.turned}>
      <LineIcon path="M6 9l6 6 6-6" color={color} stroke={2.2} />
    </View>
  );
}

export function MoreButton({ label, onPress }: { label: string; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.more, pressed && styles.pressed]}
    >
      <Svg width={20} height={20} viewBox="0 0 24 24">
        {[5, 12, 19].map(x => (
          <Circle key={x} cx={x} cy={12} r={2} fill={colors.faint} />
        ))}
      </Svg>
    </Pressable>
  );
}

interface FoldButtonProps {
  /** «Приседания», суперсет А */
  what: string;
  expanded: boolean;
  onPress: () => void;
}

/** Opens and folds a card. */
export function FoldButton({ what, expanded, onPress }: FoldButtonProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${expanded ? 'Свернуть' : 'Развернуть'} ${what}`}
      aria-expanded={expanded}
      onPress={onPress}
      style={({ pressed }) => [styles.fold, pressed && styles.pressed]}
    >
      <Chevron color={colors.muted} open={expanded} />
    </Pressable>
  );
}

/** Names the exercise that stood here before. */
export function ReplacedTag({ name }: { name: string }) {
  const { colors } = useTheme();
  const size = Math.round(13 * Math.min(useTextScale(), 2.5));
  return (
    <View style={styles.replaced}>
      <View style={styles.replacedIcon}>
        <LineIcon
          path="M4 8h15M15 4l4 4-4 4M20 16H5M9 12l-4 4 4 4"
          color={colors.muted}
          size={size}
          stroke={2.2}
        />
      </View>
      <Text numberOfLines={2} style={[styles.replacedText, { color: colors.muted }]}>
        вместо: {typo(name)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    minHeight: 36,
    paddingHorizontal: 10,
    paddingVertical: 6,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    alignSelf: 'flex-start',
    columnGap: 6,
    borderRadius: 18,
  },
  level: { fontFamily: fonts.bold, fontSize: 14, lineHeight: 19 },
  note: { fontFamily: fonts.regular, fontSize: 12, lineHeight: 16 },
  turned: { transform: [{ rotate: '180deg' }] },
  fold: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  more: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  replaced: { flexDirection: 'row', gap: 6, paddingTop: 2 },
  replacedIcon: { paddingTop: 2 },
  replacedText: { flexShrink: 1, fontFamily: fonts.regular, fontSize: 13, lineHeight: 18 },
});
