import { useRouter } from 'expo-router';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { SAMPLE_CATALOG, SAMPLE_PULSE, SUMMARIES } from '@/active-workout/summary/sampleSummaries';
import { WorkoutSummaryScreen } from '@/active-workout/WorkoutSummaryScreen';
import { deletePulse, saveBatch } from '@/engine/pulseStore';
import { useWorkout, WorkoutContext } from '@/engine/useWorkout';
import type { WorkoutStore } from '@/engine/workoutTypes';
import type { ThemeName } from '@/foundation/palettes';
import { createStore } from '@/foundation/store';
import { ThemeScope } from '@/foundation/ThemeProvider';
import { Segmented } from '@/foundation/ui/Segmented';
import { A11yContext, useA11y } from '@/foundation/useA11y';
import { useTheme } from '@/foundation/useTheme';
import { useToast } from '@/foundation/useToast';
import { PastWorkoutSheet } from '@/plan/PastWorkoutSheet';
import type { Profile } from '@/session/records';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStore, useVandelorix } from '@/session/useVandelorix';
import { OwnSetMenuButton, useOwnSetMenu } from '@/sets/OwnSetMenu';
import { OutlineButton } from '@/workout-ui/WorkoutAtoms';

type Sample = keyof typeof SUMMARIES;

const NAMES = Object.keys(SUMMARIES) as Sample[];
const THEMES = [
  { id: 'dark', label: 'Тёмная' },
  { id: 'light', label: 'Светлая' },
] as const;
const SIZES = ['1', '1.3', '1.5', '2'].map(id => ({ id, label: id.replace('.', ',') }));

const OWN_SET = { id: 'sample-set', name: 'Грудь и трицепс', is_own: true, exercises: [] };

/** Summaries in every state, the way to write a past workout down, and the menu of an own set. */
export function SummaryPage() {
  const router = useRouter();
  const history = useWorkout(store => store.history);
  const showFinished = useWorkout(store => store.showFinished);
  const toast = useToast();
  const setMenu = useOwnSetMenu(OWN_SET, () => undefined);
  const [themeName, setThemeName] = useState<ThemeName>(useTheme().themeName);
  const [size, setSize] = useState('1');
  const [sample, setSample] = useState<Sample>('Сервер');
  const [pastOpen, setPastOpen] = useState(false);

  async function openLast() {
    try {
      await showFinished(history.find(({ status }) => status === 'done')?.id ?? '');
      router.push('/workout-summary');
    } catch {
      toast.show({ message: 'Нет связи — не удалось открыть тренировку' });
    }
  }

  return (
    <Look themeName={themeName} fontScale={Number(size)}>
      <View style={styles.choices}>
        <Segmented options={THEMES} value={themeName} onChange={setThemeName} />
        <Segmented options={SIZES} value={size} onChange={setSize} />
        <Segmented
          options={NAMES.map(id => ({ id, label: id }))}
          value={sample}
          onChange={setSample}
        />
        <View style={styles.ways}>
          <OutlineButton label="Прошедшая" onPress={() => setPastOpen(true)} />
          <OutlineButton label="Последняя" onPress={() => void openLast()} />
          <OwnSetMenuButton onPress={setMenu.open} />
        </View>
      </View>
      <SampleDiary key={sample} sample={sample}>
        <WorkoutSummaryScreen />
      </SampleDiary>
      <PastWorkoutSheet
        visible={pastOpen}
        history={history}
        onClose={() => setPastOpen(false)}
        onContinue={(start, end) => {
          setPastOpen(false);
          const params = { start: start.toISOString(), end: end.toISOString() };
          router.push({ pathname: '/workout-edit', params });
        }}
      />
      {setMenu.element}
      {toast.element}
    </Look>
  );
}

interface LookProps {
  themeName: ThemeName;
  fontScale: number;
  children: ReactNode;
}

function Look({ themeName, fontScale, children }: LookProps) {
  const a11y = useA11y();
  const scaled = useMemo(() => ({ ...a11y, fontScale }), [a11y, fontScale]);
  return (
    <A11yContext value={scaled}>
      <ThemeScope themeName={themeName}>
        <Ground>{children}</Ground>
      </ThemeScope>
    </A11yContext>
  );
}

function Ground({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { paddingTop: top, backgroundColor: colors.background }]}>
      {children}
    </View>
  );
}

/** A diary of its own; only the heart rate goes through the phone's real store. */
function SampleDiary({ sample, children }: { sample: Sample; children: ReactNode }) {
  const session = useVandelorix();
  const store = useWorkout();
  const shown = SUMMARIES[sample];
  const [diary] = useState(() => {
    const id = shown?.profile_id ?? 'sample-diary';
    const profile = { id, relationship: 'self', role: 'owner', gender: 'male' } as Profile;
    return createStore<SessionContext>({
      ...session,
      selectedProfile: profile,
      profiles: [profile],
    });
  });
  const [workout] = useState(() =>
    createStore<WorkoutStore>({
      ...store,
      canEdit: true,
      catalogById: new Map(SAMPLE_CATALOG),
      oneRms: {},
      recordBars: {},
      lastFinished: shown,
      editFinishedTimes: () => undefined,
    }),
  );
  useSamplePulse(shown?.profile_id, shown?.id);
  return (
    <SessionStore value={diary}>
      <WorkoutContext value={workout}>{children}</WorkoutContext>
    </SessionStore>
  );
}

const BATCH = 500;

function useSamplePulse(profile: string | undefined, id: string | undefined) {
  useEffect(() => {
    if (!profile || !id) return undefined;
    for (let offset = 0; offset < SAMPLE_PULSE.length; offset += BATCH) {
      const rows = SAMPLE_PULSE.slice(offset, offset + BATCH);
      void saveBatch({ profile, id, offset, rows, kcal: 480 });
    }
    return () => void deletePulse(profile, id);
  }, [profile, id]);
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  choices: { padding: 16, gap: 8 },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
