/*
 * Shows the pinned header in three variants, rest bars of different ages, a chain bar, and the
 * sheets for rest settings and load. The headers share one data object, so a toggle in one
 * switches them all, and their onFigure opens the load sheet. The exercise part of that data comes
 * from the first view, while the workout totals are fixed numbers.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { loadRows } from '@/active-workout/load/loadRows';
import { LoadSheet } from '@/active-workout/load/LoadSheet';
import { RestBar } from '@/active-workout/rest/RestBar';
import { RestSettingsSheet } from '@/active-workout/rest/RestSettingsSheet';
import { ChainBar } from '@/active-workout/running/header/ChainBar';
import { PinnedHeader } from '@/active-workout/running/header/PinnedHeader';
import { useTheme } from '@/foundation/theme/useTheme';
import { MainButton } from '@/foundation/ui/MainButton';
import { useSheet } from '@/foundation/ui/sheet/useSheet';
import { runningWorkout } from '@/samples/cards/sampleWorkouts';
import { useSampleWorkout } from '@/samples/cards/useSampleWorkout';
import { oneRmToday, workoutFigure } from '@/training-data/workout/cardTexts';

const none = () => undefined;
/**
 * Spread both into bar below and straight into ChainBar, so the rest bars and the chain bar get
 * the same side button.
 */
const side = { sideLabel: 'Дальше', sideAria: 'Дальше', onNext: none, onSide: none };

/** The header, the bars under the cards and their sheets. */
export function SampleParts() {
  const { colors } = useTheme();
  const { views } = useSampleWorkout(runningWorkout);
  const [view, setView] = useState<'workout' | 'exercise'>('exercise');
  // Read once on mount, so the start times below are counted back from one moment and don't shift
  // when a toggle or a sheet causes a render.
  const [now] = useState(Date.now);
  const rest = useSheet();
  const load = useSheet();
  const [first] = views;
  // Stands after all the hooks, because React needs them called in the same order on every render.
  if (!first) return null;
  // The start lies 1,234 seconds back, so the headers begin at 20 minutes 34 seconds of workout.
  const data = {
    sex: 'male' as const,
    figure: workoutFigure(views, first.local.id, colors),
    onFigure: load.open,
    view,
    onToggle: () => setView(view === 'workout' ? 'exercise' : 'workout'),
    startedAt: new Date(now - 1_234_000).toISOString(),
    exercise: {
      ...oneRmToday(first),
      name: first.exercise?.name ?? '',
      done: first.doneCount,
      planned: first.setCount,
      current: true,
    },
    workout: { done: 14, planned: 31, volume: 6480 },
  };
  // Shared by four rest bars that differ in their start: 32, 85, 200 and 45 seconds before now.
  // The last one adds a round and a title.
  const bar = { lo: 90, hi: 180, preview: '82,5 × 8', onExtend: none, onStop: none, ...side };
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <PinnedHeader data={data} variant="full" />
      <PinnedHeader data={data} variant="slim" />
      <View style={styles.pane}>
        <PinnedHeader data={data} variant="landscape" />
      </View>
      <RestBar {...bar} startedAt={now - 32_000} />
      <RestBar {...bar} startedAt={now - 85_000} />
      <RestBar {...bar} startedAt={now - 200_000} />
      <RestBar {...bar} startedAt={now - 45_000} round={2} title="Круг 2 · А1" />
      <ChainBar {...side} title="Следующий: А2" detail="25 × 12 · без отдыха · Французский жим" />
      <MainButton label="Настройки отдыха" onPress={rest.open} />
      <RestSettingsSheet {...rest.props} view={first} />
      <LoadSheet
        {...load.props}
        rows={loadRows(views, [first.local.id])}
        done={14}
        planned={31}
        sex="male"
        wide={false}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { gap: 16, padding: 16 },
  pane: { width: 304 },
});
