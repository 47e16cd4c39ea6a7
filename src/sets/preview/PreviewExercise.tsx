import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useCrowded } from '@/foundation/useCrowded';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import type { CatalogExercise } from '@/records/workoutRecords';
import { type PreviewRow, wholeSets } from '@/sets/preview/previewRows';
import { Dot } from '@/sets/preview/SetAbout';
import { ExerciseFigure } from '@/workout-ui/ExerciseFigure';
import { IntensityGlyph } from '@/workout-ui/IntensityGlyph';

/** A narrow phone has no room for names and weights beside the line of a superset. */
const NARROW = 390;

interface PreviewExerciseProps {
  row: PreviewRow;
  /** What the line shows when it is opened; null while it is closed. */
  details: { muscles: string | null; chips: string[] } | null;
  onToggle: () => void;
  onTechnique: (exercise: CatalogExercise) => void;
  onExercise: (exercise: CatalogExercise) => void;
}

/** One exercise of the template: how it is done, with which weight, and on demand what it trains. */
export function PreviewExercise({ row, details, onToggle, ...links }: PreviewExerciseProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const crowded = useCrowded();
  const besideFirstLine = { height: styles.name.lineHeight * useTextScale() };
  const isNarrow = useFoldLayout().width < NARROW;
  const open = details !== null;
  // Words instead of a weight would squeeze the name.
  const below = crowded || row.weight === null || (isNarrow && row.superset !== null);
  const weight = <Weight row={row} below={below} />;
  return (
    <View>
      <Pressable
        accessibilityLabel={spoken(row)}
        accessibilityHint={open ? 'Свернуть' : 'Подробнее об упражнении'}
        aria-expanded={open}
        onPress={onToggle}
        style={styles.line}
      >
        {row.exercise && (
          <View style={styles.figure}>
            <ExerciseFigure exercise={row.exercise} height={52} />
          </View>
        )}
        <View style={styles.words}>
          <View style={styles.nameLine}>
            {row.recovering && (
              <View style={[styles.dot, besideFirstLine]}>
                <Dot color={colors.figureRecovering} />
              </View>
            )}
            <Text style={[styles.name, { color: colors.text }]}>{typo(row.name)}</Text>
          </View>
          <View style={styles.scheme}>
            {row.intensity && <IntensityGlyph level={row.intensity} />}
            <Text style={[styles.plain, tabular, { color: colors.muted }]}>
              {wholeSets(row.scheme)}
            </Text>
          </View>
          {row.note && (
            <Text style={[styles.plain, { color: colors.muted }]}>{typo(row.note)}</Text>
          )}
          {below && weight}
        </View>
        {!below && weight}
        <Chevron size={large ? 28 : 18} down={!open} up={open} />
      </Pressable>
      {details && <Details row={row} details={details} {...links} />}
    </View>
  );
}

function spoken({ recovering, name, scheme, weight, weightNote, note }: PreviewRow): string {
  const load = [weight, weightNote].filter(Boolean).join(', ');
  const parts = [recovering && 'мышца на восстановлении', name, scheme, load, note];
  return parts.filter(Boolean).join('. ');
}

function Weight({ row, below }: { row: PreviewRow; below: boolean }) {
  const { colors } = useTheme();
  if (!row.weight && !row.weightNote) return null;
  const side = !below && styles.right;
  return (
    <View style={!below && styles.weight}>
      {row.weight && (
        <Text style={[styles.kg, tabular, side, { color: colors.text }]}>{row.weight}</Text>
      )}
      {row.weightNote && (
        <Text style={[styles.weightNote, side, { color: colors.faint }]}>{row.weightNote}</Text>
      )}
    </View>
  );
}

function Details({
  row: { exercise },
  details: { muscles, chips },
  onTechnique,
  onExercise,
}: Pick<PreviewExerciseProps, 'row' | 'onTechnique' | 'onExercise'> & {
  details: NonNullable<PreviewExerciseProps['details']>;
}) {
  const { colors } = useTheme();
  return (
    <View style={styles.details}>
      {muscles && <Text style={[styles.plain, { color: colors.muted }]}>{typo(muscles)}</Text>}
      <View style={styles.chips}>
        {chips.map(chip => (
          <View key={chip} style={[styles.chip, { backgroundColor: colors.panelSoft }]}>
            <Text style={[styles.chipWords, tabular, { color: colors.text }]}>{chip}</Text>
          </View>
        ))}
      </View>
      {exercise && (
        <View style={styles.links}>
          <Button
            kind="outlined"
            size="small"
            label="Техника"
            onPress={() => onTechnique(exercise)}
          />
          <Button
            kind="quiet"
            size="small"
            label="Об упражнении"
            icon={Chevron}
            style={styles.link}
            onPress={() => onExercise(exercise)}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    minHeight: 64,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  // The heart of a cardio exercise is wider than a body.
  figure: { width: 32, alignItems: 'center' },
  words: { flex: 1, minWidth: 0, gap: 2 },
  nameLine: { flexDirection: 'row', gap: 6 },
  // As wide as the bars below it, so that the words of both lines begin at one edge.
  dot: { width: 13, alignItems: 'center', justifyContent: 'center' },
  name: { flexShrink: 1, ...face('bold', 15) },
  scheme: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  plain: { flexShrink: 1, ...face('regular', 13) },
  weight: { maxWidth: 140, flexShrink: 0 },
  right: { textAlign: 'right' },
  kg: face('bold', 15),
  weightNote: face('regular', 12),
  details: { paddingBottom: 14, gap: 10 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: { paddingHorizontal: 10, paddingVertical: 4, borderRadius: radius.pill },
  chipWords: face('semibold', 13),
  links: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 18 },
  // The arrow stands behind the words.
  link: { flexDirection: 'row-reverse' },
});
