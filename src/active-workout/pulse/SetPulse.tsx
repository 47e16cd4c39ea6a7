import { StyleSheet, View } from 'react-native';

import {
  type PulseInterval,
  type SetPulseStats,
  setStats,
} from '@/active-workout/pulse/pulseAnalysis';
import { Chart } from '@/active-workout/pulse/PulseChart';
import { clock, type PulseExerciseSpan, setMarkers } from '@/active-workout/pulse/pulseTimes';
import { formatWeight, weightUnit } from '@/foundation/language/units';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chip } from '@/foundation/ui/Chip';
import { Text } from '@/foundation/ui/Text';
import { tabular, useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';
import type { PulseUpload } from '@/records/operationTypes';
import type { SetRecord } from '@/records/workoutRecords';

interface SetPulseProps {
  trace: PulseUpload;
  phases: PulseInterval[];
  exercise: PulseExerciseSpan;
  /** Place in the exercise's sets. */
  selected: number;
  onSelect: (index: number) => void;
}

/** How the heart answered to one set of an exercise. */
export function SetPulse({ trace, phases, exercise, selected, onSelect }: SetPulseProps) {
  const text = useWorkoutStyles();
  const shown = exercise.sets[selected] ?? exercise.sets[0];
  const setId = shown?.set.id ?? '';

  return (
    <View style={styles.detail}>
      {exercise.end > exercise.start ? (
        <Chart
          trace={trace}
          span={exercise}
          phases={phases}
          markers={setMarkers(exercise, selected)}
        />
      ) : (
        <Text style={text.muted}>Нет отметки начала нагрузки</Text>
      )}
      <View style={styles.chips}>
        {exercise.sets.map(({ set, number }, index) => (
          <Chip
            key={set.id}
            role="button"
            look="main"
            label={`Подход ${number}`}
            on={set.id === setId}
            minHeight={44}
            onPress={() => onSelect(index)}
          />
        ))}
      </View>
      {shown && <Text style={[text.h3, styles.result, tabular]}>{setResult(shown.set)}</Text>}
      <Figures stats={setStats(trace.samples, phases, setId)} />
    </View>
  );
}

/** "60 кг × 10 повт.", or how long the set took. */
function setResult(set: SetRecord): string {
  const { actual_duration_s: seconds, actual_weight_kg: weight, actual_reps: reps } = set;
  if (seconds) return clock(seconds * 1000);
  return [
    weight == null ? '' : `${formatWeight(weight)} ${weightUnit()}`,
    reps ? `${reps} повт.` : '',
  ]
    .filter(Boolean)
    .join(' × ');
}

function Figures({ stats }: { stats: SetPulseStats }) {
  const { colors } = useTheme();
  const text = useWorkoutStyles();
  const { before, peak, thirty, sixty, delta } = stats;
  const rows = [
    ['Перед подходом', before, colors.done],
    ['Пик нагрузки', peak, colors.worse],
    ['Через 30 с отдыха', thirty, colors.done],
    ['Через 60 с отдыха', sixty, colors.done],
  ] as const;
  return (
    <View>
      {rows.map(([caption, value, color]) => (
        <View
          key={caption}
          {...readAsProps(`${caption}: ${value ?? 'нет данных'}`)}
          style={[styles.row, { borderBottomColor: colors.panelSoft }]}
        >
          <Text style={[text.body, styles.caption]}>{caption}</Text>
          <Text style={[styles.value, tabular, { color }]}>{value ?? '—'}</Text>
        </View>
      ))}
      <Text style={[text.muted, styles.change]}>
        {delta === null
          ? '—  Нет замера или отметки фазы'
          : `Через минуту относительно пика  ${delta > 0 ? '+' : ''}${delta} уд/мин`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  detail: { gap: 14, paddingTop: 4 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  result: { lineHeight: 22 },
  row: {
    minHeight: 44,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 12,
    borderBottomWidth: 1,
  },
  caption: { flex: 1, lineHeight: 21 },
  value: face('heavy', 18),
  change: { paddingTop: 12, lineHeight: 20 },
});
