import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Choice } from '@/active-workout/rest/Choice';
import { OwnRestTime, type TypedTime } from '@/active-workout/rest/OwnRestTime';
import { useWorkout } from '@/engine/useWorkout';
import { NBSP } from '@/foundation/language/russian';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { face, inRow } from '@/foundation/theme/face';
import { INTENSITY_LEVELS } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { ButtonPair } from '@/foundation/ui/ButtonPair';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { MainButton } from '@/foundation/ui/MainButton';
import { Pressable } from '@/foundation/ui/Pressable';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { Toggle } from '@/foundation/ui/Toggle';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { ExerciseView } from '@/records/workoutTypes';
import { formatClock, intensityLabels } from '@/training-data/trainingMath';
import { customRestSeconds, restForLevel } from '@/training-data/workout/restWindow';
import { IntensityGlyph } from '@/workout-ui/IntensityGlyph';

/** Minutes after the signal at which a forgotten rest ends; null for never. */
export const stopOptions = [5, 10, 15, null] as const;
const TIMES = [60, 90, 120, 180];

interface RestSettingsSheetProps {
  visible: boolean;
  onClose: () => void;
  /** The exercise whose own rest times are shown. */
  view?: ExerciseView | null;
}

export function RestSettingsSheet({ visible, onClose, view }: RestSettingsSheetProps) {
  const { settings, update } = useAppSettings();
  const [typed, setTyped] = useState<TypedTime | null>(null);
  const seconds = typed && customRestSeconds(typed.minutes, typed.seconds);

  function startTyping() {
    const { restFixedS } = settings;
    setTyped({
      minutes: String(Math.floor(restFixedS / 60)),
      seconds: String(restFixedS % 60).padStart(2, '0'),
    });
  }

  const leaveTyping = () => setTyped(null);

  function save() {
    if (seconds === null) return;
    update({ restMode: 'fixed', restFixedS: seconds });
    leaveTyping();
  }

  return (
    <Sheet
      visible={visible}
      label="Таймер отдыха"
      onClose={typed ? leaveTyping : onClose}
      footer={
        typed ? (
          <ButtonPair>
            <PrimaryPill outlined label="Отмена" onPress={leaveTyping} />
            <MainButton label="Сохранить" disabled={seconds === null} onPress={save} />
          </ButtonPair>
        ) : (
          <MainButton label="Готово" onPress={onClose} />
        )
      }
    >
      {typed ? (
        <>
          <Head title="Своё время" />
          <OwnRestTime time={typed} onChange={setTyped} onSubmit={save} wrong={seconds === null} />
        </>
      ) : (
        <MainPage view={view} onOther={startTyping} />
      )}
    </Sheet>
  );
}

function MainPage({ view, onOther }: { view?: ExerciseView | null; onOther: () => void }) {
  const { ink } = useTheme();
  const { settings, update } = useAppSettings();
  const setEnabled = useWorkout(store => store.setRestTimerEnabled);
  const { restTimerEnabled, restMode, restFixedS, restAutoStop } = settings;
  const fixed = restMode === 'fixed';
  return (
    <>
      <Head title="Таймер отдыха">
        <Toggle label="Таймер отдыха" value={restTimerEnabled} onChange={setEnabled} />
      </Head>
      {restTimerEnabled && (
        <>
          <View>
            <Choice
              radio
              title="По интенсивности"
              active={!fixed}
              onPress={() => update({ restMode: 'intensity' })}
            />
            <LevelTimes view={view} />
          </View>
          <Block>
            <Choice
              radio
              title="Своё время"
              active={fixed}
              onPress={() => update({ restMode: 'fixed', restFixedS })}
            />
            <View
              accessibilityRole="radiogroup"
              accessibilityLabel="Своё время"
              style={styles.chips}
            >
              {TIMES.map(time => (
                <Choice
                  key={time}
                  title={formatClock(time)}
                  active={fixed && restFixedS === time}
                  onPress={() => update({ restMode: 'fixed', restFixedS: time })}
                />
              ))}
            </View>
            <OtherTime
              time={fixed && !TIMES.includes(restFixedS) ? formatClock(restFixedS) : null}
              onPress={onOther}
            />
          </Block>
        </>
      )}
      <Block>
        <Text style={[styles.title, ink.text]}>Скрывать после сигнала</Text>
        <View
          accessibilityRole="radiogroup"
          accessibilityLabel="Скрывать после сигнала"
          style={styles.chips}
        >
          {stopOptions.map(minutes => (
            <Choice
              key={minutes}
              title={minutes === null ? 'Никогда' : `${minutes}${NBSP}мин`}
              active={restAutoStop === minutes}
              onPress={() => update({ restAutoStop: minutes })}
            />
          ))}
        </View>
      </Block>
    </>
  );
}

function Head({ title, children }: { title: string; children?: ReactNode }) {
  const { ink } = useTheme();
  return (
    <View style={styles.head}>
      <Text accessibilityRole="header" style={[styles.heading, ink.text]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

function Block({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  return <View style={[styles.block, { borderColor: colors.border }]}>{children}</View>;
}

function LevelTimes({ view }: { view?: ExerciseView | null }) {
  const { colors, ink } = useTheme();
  const lit = { light: colors.done, medium: colors.now, heavy: colors.intensity };
  return (
    <View style={styles.levels}>
      {INTENSITY_LEVELS.map(level => (
        <View key={level} style={styles.level}>
          <IntensityGlyph level={level} color={lit[level]} />
          <Text style={[styles.note, styles.grow, ink.muted]}>{intensityLabels[level]}</Text>
          <Text style={[styles.time, tabular, ink.text]}>
            {formatClock(restForLevel(level, null, view))}
          </Text>
        </View>
      ))}
    </View>
  );
}

function OtherTime({ time, onPress }: { time: string | null; onPress: () => void }) {
  const { ink } = useTheme();
  return (
    <Pressable
      accessibilityLabel={time ? `Другое время, ${time}` : 'Другое время'}
      onPress={onPress}
      style={styles.other}
    >
      <Text style={[styles.title, styles.grow, ink.now]}>Другое время</Text>
      {time && <Text style={[styles.time, tabular, ink.text]}>{time}</Text>}
      <Chevron />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: { ...inRow, minHeight: 48, gap: 12 },
  heading: { flex: 1, ...face('heavy', 20) },
  block: { gap: 8, marginTop: 6, paddingTop: 12, borderTopWidth: 1 },
  title: face('bold', 16),
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  levels: { paddingLeft: 34, paddingBottom: 4, gap: 4 },
  level: { ...inRow, minHeight: 28, gap: 10 },
  note: face('semibold', 15),
  time: face('bold', 15),
  other: { ...inRow, minHeight: 48, gap: 8 },
  grow: { flex: 1 },
});
