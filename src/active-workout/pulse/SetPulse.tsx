import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import {
  type PulseInterval,
  type SetPulseStats,
  setStats,
} from '@/active-workout/pulse/pulseAnalysis';
import { Chart } from '@/active-workout/pulse/PulseChart';
import { type PulseExerciseSpan, setMarkers } from '@/active-workout/pulse/pulseTimes';
import { setResult } from '@/active-workout/pulse/setResult';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chip } from '@/foundation/ui/Chip';
import { Text } from '@/foundation/ui/Text';
import { tabular, useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { readAs } from '@/platform/accessibility';
import type { PulseUpload } from '@/records/operationTypes';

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
  const units = useUnits();
  const markers = useMemo(() => setMarkers(exercise, selected), [exercise, selected]);
  const shown = exercise.sets[selected] ?? exercise.sets[0];
  const setId = shown?.set.id ?? '';
  const stats = useMemo(() => setStats(trace.samples, phases, setId), [trace, phases, setId]);

  return (
    <View style={styles.detail}>
      {exercise.end > exercise.start ? (
        <Chart trace={trace} span={exercise} phases={phases} markers={markers} />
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
      {shown && (
        <Text style={[text.h3, styles.result, tabular]}>{setResult(shown.set, units)}</Text>
      )}
      <Figures stats={stats} />
    </View>
  );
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
          {...readAs(`${caption}: ${value ?? 'нет данных'}`)}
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
