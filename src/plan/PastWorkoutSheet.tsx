import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { pastTimes, usualTimes } from '@/active-workout/edit/pastTimes';
import { TimeField } from '@/active-workout/edit/TimeField';
import { addDays, startOfDay } from '@/foundation/language/days';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useShown } from '@/foundation/ui/sheet/useShown';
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
export function PastWorkoutSheet({ visible, onClose, onDismiss, ...form }: PastWorkoutSheetProps) {
  const { opening } = useShown(visible || null, visible ? 'open' : null);
  return (
    <Sheet visible={visible} title="Прошедшая тренировка" onClose={onClose} onDismiss={onDismiss}>
      <PastWorkoutForm key={opening} {...form} />
    </Sheet>
  );
}

type FormProps = Omit<PastWorkoutSheetProps, 'visible' | 'onClose' | 'onDismiss'>;

function PastWorkoutForm({ history, initialDay, onContinue }: FormProps) {
  const [day, setDay] = useState(() => startOfDay(initialDay ?? addDays(new Date(), -1)));
  const [typed, setTyped] = useState(() => usualTimes(history));
  const [error, setError] = useState('');

  function type(change: Partial<typeof typed>) {
    setTyped({ ...typed, ...change });
    setError('');
  }
  function next() {
    const times = pastTimes(day, typed);
    if (typeof times === 'string') setError(times);
    else onContinue(times.start, times.end);
  }

  return (
    <View style={styles.form}>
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
      <ErrorText>{error}</ErrorText>
      <PrimaryPill label="Продолжить" onPress={next} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 16, paddingTop: 4 },
  times: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: 12 },
});
