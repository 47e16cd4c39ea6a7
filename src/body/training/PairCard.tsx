import { StyleSheet, View } from 'react-native';

import { BodyGroupRow } from '@/body/training/BodyGroupRow';
import { CardSummary } from '@/body/training/CardSummary';
import { spanLong, totalsNote } from '@/body/training/measurementTexts';
import { PairWorkouts } from '@/body/training/PairWorkouts';
import type { SegmentPoint } from '@/body/training/segmentPoints';
import { useGroupTotals } from '@/body/training/useGroupTotals';
import { measuredDayEnd, workoutsIn } from '@/body/training/workoutWindow';
import { daysBetween, parseDay } from '@/foundation/language/days';
import { daysWord, workoutsWord } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { GROUPS } from '@/training-data/strength';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface PairCardProps {
  /** The earlier measurement. */
  prev: SegmentPoint;
  cur: SegmentPoint;
  done: readonly WorkoutListItem[];
}

/** What was trained between two measurements, and what has changed in the body. */
export function PairCard({ prev, cur, done }: PairCardProps) {
  const text = useProgressStyles();
  const scale = useTextScale();
  const crowded = useIsCrowded();
  const start = measuredDayEnd(prev.m);
  const end = measuredDayEnd(cur.m);
  const workouts = workoutsIn(done, start, end);
  const { totals, tooMany, loading } = useGroupTotals(workouts);
  const days = Math.max(1, daysBetween(parseDay(prev.m.measured_on), parseDay(cur.m.measured_on)));
  const hasWorkouts = workouts.length > 0;
  return (
    <View style={[text.card, text.outlined, hasWorkouts && styles.flushEnd]}>
      <CardSummary
        title="Тренировки и мышцы"
        note="между замерами"
        big={spanLong(prev.m.measured_on, cur.m.measured_on)}
        lines={[
          `${workoutsWord(workouts.length)} за ${daysWord(days)} · мышцы и\u00A0жир по\u00A0InBody`,
        ]}
      />
      <View aria-hidden style={[styles.heads, { marginLeft: crowded ? 0 : 66 * scale }]}>
        <Text style={[text.tiny, styles.training]}>тренировки · объём</Text>
        {['мышцы', 'жир'].map(tissue => (
          <Text
            key={tissue}
            maxFontSizeMultiplier={1.7}
            style={[text.tiny, styles.mass, crowded && styles.wider]}
          >
            {tissue}
          </Text>
        ))}
      </View>
      {GROUPS.map(group => (
        <BodyGroupRow
          key={group}
          group={group}
          totals={totals?.[group] ?? null}
          before={prev.masses[group]}
          after={cur.masses[group]}
        />
      ))}
      {hasWorkouts && !totals && (
        <Text style={[text.small, styles.missing]}>{totalsNote(tooMany, loading)}</Text>
      )}
      {/* The key closes the list again for another pair. */}
      {hasWorkouts && <PairWorkouts key={`${start}-${end}`} workouts={workouts} />}
    </View>
  );
}

const styles = StyleSheet.create({
  flushEnd: { paddingBottom: 0 },
  heads: { marginTop: 10, marginBottom: 4, flexDirection: 'row' },
  training: { flex: 1, minWidth: 0 },
  mass: { width: 66, textAlign: 'right' },
  wider: { width: 76 },
  missing: { marginVertical: 10 },
});
