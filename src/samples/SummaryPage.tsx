/*
 * Runs the real summary screen on sample workouts and adds ways to reach the past-workout sheet,
 * the last finished workout and an own set's menu. The page reads the app's own stores, while the
 * summary sits inside `SampleDiary`, which lays copies with replaced fields over them. Choosing
 * another sample remounts that diary through its key. Sample heart rate is written to the pulse
 * store on mount and deleted again on unmount.
 */
import { useRouter } from 'expo-router';
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { WorkoutSummaryScreen } from '@/active-workout/WorkoutSummaryScreen';
import { useWorkout, WorkoutContext } from '@/engine/useWorkout';
import { deletePulse, saveBatch } from '@/engine/watch/pulseStore';
import { createStore } from '@/foundation/store/store';
import { useToast } from '@/foundation/toast/useToast';
import { Segmented } from '@/foundation/ui/Segmented';
import { PastWorkoutSheet } from '@/plan/PastWorkoutSheet';
import type { Profile } from '@/records/accountRecords';
import type { WorkoutStore } from '@/records/workoutTypes';
import { SamplePage } from '@/samples/SamplePage';
import { SAMPLE_CATALOG, SAMPLE_PULSE, SUMMARIES } from '@/samples/sampleSummaries';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStore, useVandelorix } from '@/session/useVandelorix';
import { OwnSetMenuButton, useOwnSetMenu } from '@/sets/own/OwnSetMenu';
import { OutlineButton } from '@/workout-ui/WorkoutAtoms';

/**
 * Derived from the data, so a new entry in `SUMMARIES` appears in the switch without a change
 * here.
 */
type Sample = keyof typeof SUMMARIES;

const NAMES = Object.keys(SUMMARIES) as Sample[];
const OWN_SET = { id: 'sample-set', name: 'Грудь и трицепс', is_own: true, exercises: [] };

/** Summaries in every state, the way to write a past workout down, and the menu of an own set. */
export function SummaryPage() {
  const router = useRouter();
  // Taken above `SampleDiary`, so this is the app's own history and not the sample's.
  const history = useWorkout(store => store.history);
  const showFinished = useWorkout(store => store.showFinished);
  const toast = useToast();
  const setMenu = useOwnSetMenu(OWN_SET, () => undefined);
  const [sample, setSample] = useState<Sample>('Сервер');
  const [pastOpen, setPastOpen] = useState(false);

  // Loads first and navigates after: the summary route is pushed once `showFinished` has resolved.
  // A rejection ends in the toast and the page stays where it is.
  async function openLast() {
    try {
      // `find` takes the first entry with status `done` in the order of `history`, skipping those
      // with another status.
      await showFinished(history.find(({ status }) => status === 'done')?.id ?? '');
      router.push('/workout-summary');
    } catch {
      toast.show({ message: 'Нет связи — не удалось открыть тренировку' });
    }
  }

  return (
    <SamplePage
      filled
      switches={
        <>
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
        </>
      }
      foot={toast.element}
    >
      <SampleDiary key={sample} sample={sample}>
        <WorkoutSummaryScreen />
      </SampleDiary>
      <PastWorkoutSheet
        visible={pastOpen}
        history={history}
        onClose={() => setPastOpen(false)}
        onContinue={(start, end) => {
          // Closes the sheet before leaving, since this page stays mounted under the pushed route
          // and would still show it on return.
          setPastOpen(false);
          // Route parameters travel as text, so both dates become ISO strings in UTC, which the
          // editor's route receives as `start` and `end`.
          const params = { start: start.toISOString(), end: end.toISOString() };
          router.push({ pathname: '/workout-edit', params });
        }}
      />
      {setMenu.element}
    </SamplePage>
  );
}

/** A diary of its own; only the heart rate goes through the phone's real store. */
function SampleDiary({ sample, children }: { sample: Sample; children: ReactNode }) {
  // This component renders outside the providers it returns, so both hooks here give the
  // surrounding app's values.
  const session = useVandelorix();
  const store = useWorkout();
  const shown = SUMMARIES[sample];
  // The initialiser runs once per mount. Changing `sample` without the key set by `SummaryPage`
  // would leave the old diary on screen.
  const [diary] = useState(() => {
    // The profile takes the id of the summary's owner so that the two match; the fixed id stands
    // in when the sample has no summary.
    const id = shown?.profile_id ?? 'sample-diary';
    const profile = { id, relationship: 'self', role: 'owner', gender: 'male' } as Profile;
    // The spread copies the session as it was at mount, then puts the sample profile in as the
    // selected and sole one. Later changes of the app's session do not reach the copy.
    return createStore<SessionContext>({
      ...session,
      selectedProfile: profile,
      profiles: [profile],
    });
  });
  // Built the same way: records are emptied and `lastFinished` is the sample, while fields not
  // named here remain those of the app's store.
  const [workout] = useState(() =>
    createStore<WorkoutStore>({
      ...store,
      canEdit: true,
      catalogById: new Map(SAMPLE_CATALOG),
      oneRms: {},
      recordBars: {},
      lastFinished: shown,
      // Does nothing, so changing the times on the sample summary sends no edit.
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

/**
 * Needs both ids, the same pair the summary is stored under; a sample without a summary writes no
 * pulse and so has none to delete.
 */
function useSamplePulse(profile: string | undefined, id: string | undefined) {
  useEffect(() => {
    if (!profile || !id) return undefined;
    // Steps through the rows by 500 and passes each batch's starting index. For 1200 rows the
    // offsets are 0, 500 and 1000, and the last batch holds 200, as `slice` stops at the end.
    for (let offset = 0; offset < SAMPLE_PULSE.length; offset += BATCH) {
      const rows = SAMPLE_PULSE.slice(offset, offset + BATCH);
      void saveBatch({ profile, id, offset, rows, kcal: 480 });
    }
    // Runs on unmount and before the effect repeats with other ids, and removes the rows under the
    // pair they were saved with.
    return () => void deletePulse(profile, id);
  }, [profile, id]);
}

const styles = StyleSheet.create({
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
