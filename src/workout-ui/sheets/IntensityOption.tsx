import { StyleSheet, View } from 'react-native';

import { dotsAtLineEnd, nowrapRanges, nowrapDurations } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceCard } from '@/foundation/ui/ChoiceCard';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import type { IntensityLevel } from '@/records/workoutRecords';
import { intensityLabels } from '@/training-data/trainingMath';
import { IntensityGlyph } from '@/workout-ui/IntensityGlyph';

interface IntensityOptionProps {
  level: IntensityLevel;
  hint: string;
  zone: string;
  /** The colour of a small swatch before the zone. */
  color?: string;
  checked: boolean;
  suggested: boolean;
  onPress: () => void;
}

export function IntensityOption({
  level,
  hint,
  zone,
  color,
  checked,
  suggested,
  onPress,
}: IntensityOptionProps) {
  const { colors, ink } = useTheme();
  const crowded = useIsCrowded();
  const scale = useTextScale();
  const facts = (
    <View style={[styles.facts, crowded && styles.factsBelow]}>
      <View style={styles.zone}>
        {color ? <View style={[styles.swatch, { backgroundColor: color }]} /> : null}
        <Text style={[styles.percent, tabular, ink.text]}>{zone}</Text>
      </View>
      {suggested && (
        <View style={styles.tag}>
          <DashedOutline color={colors.controlBorder} radius={9} width={1} dash={3} gap={3} />
          <Text style={[styles.tagText, ink.muted]}>предложено</Text>
        </View>
      )}
    </View>
  );
  return (
    <ChoiceCard
      on={checked}
      label={`${intensityLabels[level]}, ${zone} от 1ПМ${suggested ? ', предложено' : ''}`}
      hint={hint}
      minHeight={60}
      onPress={onPress}
    >
      <IntensityGlyph level={level} size={20} />
      <View style={styles.words}>
        <Text style={[styles.label, ink.text]}>{intensityLabels[level]}</Text>
        <Text numberOfLines={scale > 1 ? undefined : 2} style={[styles.hint, tabular, ink.muted]}>
          {inWholeParts(hint)}
        </Text>
        {crowded && facts}
      </View>
      {!crowded && facts}
    </ChoiceCard>
  );
}

/** The text wraps only behind a dot. */
const inWholeParts = (hint: string) => dotsAtLineEnd(nowrapDurations(nowrapRanges(hint)));

const styles = StyleSheet.create({
  words: { flex: 1, gap: 2 },
  label: face('bold', 15),
  hint: face('regular', 12),
  facts: { alignItems: 'flex-end', gap: 4 },
  factsBelow: { alignItems: 'flex-start', paddingTop: 4 },
  zone: { ...inRow, gap: 6 },
  swatch: { width: 8, height: 8, borderRadius: 2 },
  percent: face('bold', 14),
  tag: { paddingHorizontal: 7, paddingVertical: 1 },
  tagText: face('semibold', 11),
});
