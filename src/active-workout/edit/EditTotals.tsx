/*
 * Sums up a workout in words and as a body figure, in two sizes: a strip for the phone and a card
 * for the wide screen. Both take their wording from one helper and their figure from one
 * component, so they can't disagree about the counts. The visible words are split into differently
 * styled pieces, while a screen reader gets one sentence.
 */
import { StyleSheet, View } from 'react-native';

import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { duration, exercisesWord, NBSP, plural, plainSpaces } from '@/foundation/language/russian';
import { sumOf } from '@/foundation/sumOf';
import { face, inRow } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { tabular, useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';
import type { ExerciseView } from '@/records/workoutTypes';
import { useBodySex } from '@/session/useBodySex';
import { workoutSeconds } from '@/training-data/weekStreak';
import { workoutFigure } from '@/training-data/workout/cardTexts';

/**
 * Counts done sets against planned ones over all exercises. Views with 2 of 3 and 1 of 4 sets give
 * "3 из 7" and the spoken "сделано 3 из 7 подходов".
 */
function textsOf(views: readonly ExerciseView[]) {
  const exercises = exercisesWord(views.length);
  const done = sumOf(views.map(view => view.doneCount));
  const total = sumOf(views.map(view => view.setCount));
  // The noun follows "из", so it agrees with the total and needs the genitive: "из 1 подхода", but
  // "из 2 подходов" and "из 5 подходов". That is why the last two forms are equal.
  const sets = plural(total, 'подхода', 'подходов', 'подходов');
  // The count is joined with no-break spaces so that it stays on one line; the spoken text goes
  // through plainSpaces instead.
  return {
    exercises,
    count: [done, 'из', total].join(NBSP),
    sets,
    spoken: plainSpaces(`${exercises}, сделано ${done} из ${total} ${sets}`),
  };
}

/** The line over the cards on a phone. */
export function TotalsStrip({ editor: { views } }: { editor: WorkoutEditor }) {
  const text = useWorkoutStyles();
  const { exercises, count, sets, spoken } = textsOf(views);
  return (
    <View style={styles.strip}>
      <DoneFigure views={views} height={40} gap={2} />
      <View {...readAsProps(spoken)} style={styles.words}>
        <Text style={[text.h3, styles.line]}>{exercises}</Text>
        <Text style={[text.muted, styles.line, tabular]}>{count + NBSP + sets}</Text>
      </View>
    </View>
  );
}

/** The card over the list of exercises on a wide screen. */
export function TotalsCard({ editor: { views, workout } }: { editor: WorkoutEditor }) {
  const { ink } = useTheme();
  const text = useWorkoutStyles();
  // Null when there is no duration to show; the card then names just the exercises, without the
  // dot and the time.
  const seconds = workoutSeconds(workout);
  const { exercises, count, sets, spoken } = textsOf(views);
  return (
    <Panel style={styles.card}>
      <DoneFigure views={views} height={176} gap={10} />
      <View {...readAsProps(spoken)} style={styles.cardWords}>
        <Text style={[text.muted, styles.line]}>
          {seconds === null ? exercises : `${exercises} · ${duration(seconds)}`}
        </Text>
        <Text scaleRole="heading" style={[styles.sets, ink.muted]}>
          <Text style={[styles.count, tabular, ink.text]}>{count}</Text>
          {` ${sets}`}
        </Text>
      </View>
    </Panel>
  );
}

interface DoneFigureProps {
  views: ExerciseView[];
  height: number;
  gap: number;
}

/**
 * Draws the body coloured by the given views. The strip asks for a height of 40 and the card for
 * 176, with the gap scaled up as well.
 */
function DoneFigure({ views, height, gap }: DoneFigureProps) {
  const { colors } = useTheme();
  const sex = useBodySex();
  const { fills, aria } = workoutFigure(views, null, colors, true);
  // With no coloured parts the figure would have nothing to describe, so the label says outright
  // that no set was done.
  const nothing = Object.keys(fills).length === 0;
  return (
    <BodyFigure
      accessibilityLabel={nothing ? 'Ни одного сделанного подхода' : aria}
      fills={fills}
      sex={sex}
      idle={colors.workoutFigureIdle}
      off={colors.workoutFigureOff}
      height={height}
      gap={gap}
    />
  );
}

const styles = StyleSheet.create({
  strip: { ...inRow, gap: 12 },
  words: { flex: 1 },
  line: { lineHeight: 20 },
  card: { borderRadius: radius.xl, padding: 16, alignItems: 'center', gap: 14 },
  cardWords: { alignItems: 'center', gap: 2 },
  count: face('heavy', 24),
  sets: { ...face('semibold', 15, 31), textAlign: 'center' },
});
