import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { parseStartAndEnd, usualTimes } from '@/active-workout/edit/parseStartAndEnd';
import { TimeField } from '@/active-workout/edit/TimeField';
import { addDays, startOfDay } from '@/foundation/language/days';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { DayChips } from '@/plan/DayChips';
import type { WorkoutListItem } from '@/records/workoutRecords';

interface PastWorkoutSheetProps {
  visible: boolean;
  history: readonly WorkoutListItem[];
  /** Yesterday when absent. */
  initialDay?: Date | null;
  onClose: () => void;
  /** The sheet has gone: the moment to open another screen. */
  onDismiss?: () => void;
  onContinue: (start: Date, end: Date) => void;
}

/** Asks when a workout took place that was done without the app. */
export function PastWorkoutSheet(props: PastWorkoutSheetProps) {
  const { opening } = useLastContent(null, props.visible ? 'open' : null);
  return <OpenSheet key={opening} {...props} />;
}

function OpenSheet({ history, initialDay, onContinue, ...sheet }: PastWorkoutSheetProps) {
  const [day, setDay] = useState(() => startOfDay(initialDay ?? addDays(new Date(), -1)));
  const [typed, setTyped] = useState(() => usualTimes(history));
  const [error, setError] = useState('');

  function type(change: Partial<typeof typed>) {
    setTyped({ ...typed, ...change });
    setError('');
  }
  function next() {
    const times = parseStartAndEnd(day, typed);
    if (typeof times === 'string') setError(times);
    else onContinue(times.start, times.end);
  }

  return (
    <Sheet
      {...sheet}
      title="Прошедшая тренировка"
      footer={
        <View style={styles.footer}>
          <ErrorText>{error}</ErrorText>
          <PrimaryPill label="Продолжить" onPress={next} />
        </View>
      }
    >
      <DayChips
        value={day}
        onChange={chosen => {
          setDay(chosen);
          setError('');
        }}
      />
      <View style={styles.times}>
        <TimeField label="Начало" value={typed.start} onChange={start => type({ start })} />
        <TimeField
          label="Длительность, мин"
          value={typed.minutes}
          placeholder="мин"
          keyboard="number-pad"
          maxLength={3}
          onChange={minutes => type({ minutes })}
          onSubmit={next}
        />
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 10 },
  times: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: 12, paddingTop: 8 },
});
