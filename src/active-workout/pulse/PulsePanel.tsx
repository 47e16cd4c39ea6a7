import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ExerciseButton, ExerciseOptions } from '@/active-workout/pulse/ExerciseOptions';
import { Chart } from '@/active-workout/pulse/PulseChart';
import {
  elapsedRangeText,
  exerciseMarkers,
  workoutTimeline,
} from '@/active-workout/pulse/pulseTimes';
import { SetPulse } from '@/active-workout/pulse/SetPulse';
import { typo } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Panel } from '@/foundation/ui/Panel';
import { Pressable } from '@/foundation/ui/Pressable';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import type { PulseUpload } from '@/records/operationTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';

interface PulsePanelProps {
  trace: PulseUpload;
  workout: LocalWorkout;
  catalog: ReadonlyMap<string, CatalogExercise>;
}

/** The heart rate of a finished workout, and of each set in a sheet. */
export function PulsePanel({ trace, workout, catalog }: PulsePanelProps) {
  const { ink } = useTheme();
  const text = useWorkoutStyles();
  const [sheet, setSheet] = useState<'exercises' | 'sets' | null>(null);
  const [chosen, setChosen] = useState({ exercise: 0, set: 0 });
  const { content: page } = useLastContent(sheet);

  const timed = useMemo(() => workoutTimeline(trace, workout, catalog), [trace, workout, catalog]);
  const markers = useMemo(() => exerciseMarkers(timed, chosen.exercise), [timed, chosen.exercise]);
  const { span, phases, exercises } = timed;
  const exercise = exercises[chosen.exercise] ?? exercises[0];
  const selector = exercise && (
    <ExerciseButton
      name={`${chosen.exercise + 1} ${exercise.name}`}
      time={elapsedRangeText(exercise, span.start)}
      onPress={() => setSheet('exercises')}
    />
  );

  return (
    <Panel style={styles.panel}>
      <Text accessibilityRole="header" style={[text.h3, styles.title]}>
        Пульс <Text style={[styles.unit, ink.muted]}>уд/мин</Text>
      </Text>
      <Chart trace={trace} span={span} phases={phases} markers={markers} />
      {selector}
      {(trace.kcal !== 0 || exercise) && (
        <View style={styles.foot}>
          {trace.kcal !== 0 && (
            <Text style={[text.muted, styles.energy]}>
              {typo(`Всего за тренировку ≈ ${trace.kcal} ккал`)}
            </Text>
          )}
          {exercise && (
            <Pressable
              accessibilityLabel="По подходам"
              onPress={() => setSheet('sets')}
              style={styles.bySets}
            >
              <Text style={[styles.bySetsText, ink.done]}>По подходам ›</Text>
            </Pressable>
          )}
        </View>
      )}
      <Sheet
        visible={sheet !== null}
        title={page === 'exercises' ? 'Упражнения' : 'Пульс'}
        onClose={() => setSheet(null)}
      >
        {page === 'exercises' && (
          <ExerciseOptions
            exercises={exercises}
            selected={chosen.exercise}
            from={span.start}
            onChoose={index => {
              setChosen({ exercise: index, set: 0 });
              setSheet('sets');
            }}
          />
        )}
        {page === 'sets' && exercise && (
          <>
            {selector}
            <SetPulse
              trace={trace}
              phases={phases}
              exercise={exercise}
              selected={chosen.set}
              onSelect={set => setChosen({ ...chosen, set })}
            />
          </>
        )}
      </Sheet>
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { borderRadius: radius.xl, padding: 16, gap: 12 },
  title: { lineHeight: 22 },
  unit: face('regular', 13),
  foot: { ...inRow, flexWrap: 'wrap', columnGap: 16 },
  energy: { flexGrow: 1, lineHeight: 20 },
  bySets: { minHeight: 44, marginLeft: 'auto', justifyContent: 'center' },
  bySetsText: face('bold', 15),
});
