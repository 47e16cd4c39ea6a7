import { StyleSheet, View } from 'react-native';

import { NBSP } from '@/foundation/language/russian';
import { massText } from '@/foundation/language/units';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import type { ExerciseView } from '@/records/workoutTypes';
import { isStrength, oneRmToday, shownIntensity, zoneFor } from '@/training-data/workout/cardTexts';
import { currentSetPercent, doneMarks } from '@/workout-ui/card/oneRmMarks';
import { OneRmStrip } from '@/workout-ui/card/OneRmStrip';

interface OneRmSectionProps {
  view: ExerciseView;
  editable: boolean;
  tall: boolean;
  /** The set that is being typed in. */
  editedSetId: string | undefined;
  onOneRm?: (entryId: string) => void;
}

const HINT = 'Открывает «Записать максимум»';

/** The sets against the one-rep max, or the way to record one. */
export function OneRmSection({ view, editable, tall, editedSetId, onOneRm }: OneRmSectionProps) {
  const { colors, ink, radius } = useTheme();
  if (!isStrength(view)) return null;
  const { oneRm } = oneRmToday(view);
  const zone = zoneFor(view, shownIntensity(view).level);

  if (oneRm && zone) {
    const marks = doneMarks(view, oneRm);
    const strip = { oneRm, zone, marks, now: currentSetPercent(view, oneRm, editedSetId), tall };
    if (!onOneRm) return <OneRmStrip {...strip} />;
    return (
      <Pressable
        accessibilityLabel={`Максимум ${massText(oneRm)}. Записать новый`}
        accessibilityHint={HINT}
        onPress={() => onOneRm(view.local.id)}
        style={styles.known}
      >
        <OneRmStrip {...strip} />
      </Pressable>
    );
  }

  if (!editable || !onOneRm) return null;
  return (
    <View style={styles.unknown}>
      <DashedOutline color={colors.border} radius={radius.md} />
      <Text style={[styles.title, ink.muted]}>Максимум не{NBSP}задан</Text>
      <Pressable
        accessibilityLabel="Записать максимум"
        accessibilityHint={HINT}
        hitSlop={{ left: 14, right: 14 }}
        onPress={() => onOneRm(view.local.id)}
        style={styles.button}
      >
        <Text style={[styles.buttonText, ink.now]}>Записать</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  // As high as the panel that takes this place with the first tick, so that the rows below don't
  // move.
  known: { minHeight: 44, justifyContent: 'center' },
  unknown: {
    ...inRow,
    paddingHorizontal: 14,
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  title: { paddingVertical: 12, ...face('semibold', 14) },
  button: { minHeight: 44, justifyContent: 'center' },
  buttonText: face('bold', 14),
});
