import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { ExerciseDetails } from '@/sets/preview/ExerciseDetails';
import { type PreviewRow, nowrapSets } from '@/sets/preview/previewRows';
import { LegendDot } from '@/sets/preview/TemplateAbout';
import type { TemplateEntry } from '@/training-data/library/templateResolution';
import { ExerciseFigure } from '@/workout-ui/ExerciseFigure';
import { IntensityGlyph } from '@/workout-ui/IntensityGlyph';

/** A narrow phone has no room for names and weights beside the line of a superset. */
const NARROW = 390;

interface PreviewExerciseProps {
  row: PreviewRow;
  entry: TemplateEntry;
  isOpen: boolean;
  onToggle: () => void;
}

/** One exercise of the template: how it is done, with which weight, and on demand what it trains. */
export function PreviewExercise({ row, entry, isOpen, onToggle }: PreviewExerciseProps) {
  const { colors, ink } = useTheme();
  const large = useLargeText();
  const crowded = useIsCrowded();
  const besideFirstLine = { height: styles.name.lineHeight * useTextScale() };
  const isNarrow = useFoldLayout().width < NARROW;
  // Words instead of a weight would squeeze the name.
  const below = crowded || row.weight === null || (isNarrow && row.superset !== null);
  const weight = <Weight row={row} below={below} />;
  return (
    <View>
      <Pressable
        accessibilityLabel={spoken(row)}
        accessibilityHint={isOpen ? 'Свернуть' : 'Подробнее об упражнении'}
        aria-expanded={isOpen}
        onPress={onToggle}
        style={styles.line}
      >
        <View style={styles.figure}>
          {row.exercise && <ExerciseFigure exercise={row.exercise} height={52} />}
        </View>
        <View style={styles.words}>
          <View style={styles.nameLine}>
            {row.recovering && (
              <View style={[styles.dot, besideFirstLine]}>
                <LegendDot color={colors.figureRecovering} />
              </View>
            )}
            <Text style={[styles.name, ink.text]}>{typo(row.name)}</Text>
          </View>
          <View style={styles.scheme}>
            {row.intensity && <IntensityGlyph level={row.intensity} />}
            <Text style={[styles.plain, tabular, ink.muted]}>{nowrapSets(row.scheme)}</Text>
          </View>
          {row.note && <Text style={[styles.plain, ink.muted]}>{typo(row.note)}</Text>}
          {below && weight}
        </View>
        {!below && weight}
        <Chevron size={large ? 28 : 18} down={!isOpen} up={isOpen} />
      </Pressable>
      {isOpen && <ExerciseDetails entry={entry} inSuperset={row.superset !== null} />}
    </View>
  );
}

function spoken({ recovering, name, scheme, weight, weightNote, note }: PreviewRow): string {
  const load = [weight, weightNote].filter(Boolean).join(', ');
  const parts = [recovering && 'мышца на восстановлении', name, scheme, load, note];
  return parts.filter(Boolean).join('. ');
}

function Weight({ row, below }: { row: PreviewRow; below: boolean }) {
  const { ink } = useTheme();
  if (!row.weight && !row.weightNote) return null;
  const side = !below && styles.right;
  return (
    <View style={!below && styles.weight}>
      {row.weight && <Text style={[styles.kg, tabular, side, ink.text]}>{row.weight}</Text>}
      {row.weightNote && <Text style={[styles.weightNote, side, ink.faint]}>{row.weightNote}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { ...inRow, minHeight: 64, paddingVertical: 8, gap: 12 },
  // The heart of a cardio exercise is wider than a body.
  figure: { width: 32, alignItems: 'center' },
  words: { flex: 1, minWidth: 0, gap: 2 },
  nameLine: { flexDirection: 'row', gap: 6 },
  // As wide as the bars below it, so that the words of both lines begin at one edge.
  dot: { ...centred, width: 13 },
  name: { flexShrink: 1, ...face('bold', 15) },
  scheme: { ...inRow, gap: 6 },
  plain: { flexShrink: 1, ...face('regular', 13) },
  weight: { maxWidth: 140, flexShrink: 0 },
  right: { textAlign: 'right' },
  kg: face('bold', 15),
  weightNote: face('regular', 12),
});
