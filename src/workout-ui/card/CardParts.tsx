import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { Chevron as KitChevron } from '@/foundation/ui/icons/Chevron';
import { DashedOutline } from '@/foundation/ui/icons/Glyphs';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { MoreIcon } from '@/foundation/ui/icons/NavIcons';
import { Pressable } from '@/foundation/ui/Pressable';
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

export const IntensityPill = memo(function IntensityPill({
  level,
  suggested,
  auto,
  onPress,
}: IntensityPillProps) {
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
      accessibilityLabel={spoken}
      disabled={!onPress}
      onPress={onPress}
      hitSlop={{ top: 4, bottom: 4 }}
      style={[styles.pill, !note && { backgroundColor: colors.panelSoft }]}
    >
      {note && <DashedOutline color={colors.controlBorder} radius={18} width={1} />}
      <IntensityGlyph level={level} />
      <Text style={[styles.level, { color: colors.text }]}>{label}</Text>
      {note && <Text style={[styles.note, { color: colors.muted }]}>{note}</Text>}
    </Pressable>
  );
});

/** Points down; turned over when what it opens is open. */
export function Chevron({ color, open }: { color: string; open: boolean }) {
  return <KitChevron size={20} color={color} up={open} down={!open} />;
}

export function MoreButton(props: { label: string; onPress: () => void }) {
  const { colors } = useTheme();
  return <IconButton {...props} icon={MoreIcon} size={20} color={colors.faint} />;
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
      accessibilityLabel={`${expanded ? 'Свернуть' : 'Развернуть'} ${what}`}
      aria-expanded={expanded}
      onPress={onPress}
      style={styles.fold}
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
  level: face('bold', 14),
  note: face('regular', 12),
  fold: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  replaced: { flexDirection: 'row', gap: 6, paddingTop: 2 },
  replacedIcon: { paddingTop: 2 },
  replacedText: { flexShrink: 1, ...face('regular', 13) },
});
