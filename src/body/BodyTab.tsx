import { useRouter } from 'expo-router';
import { type ComponentProps, memo, useCallback, useDeferredValue, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { History } from '@/body/history/History';
import { MetricChart } from '@/body/history/MetricChart';
import { FoldSegmentsCard } from '@/body/segments/FoldSegmentsCard';
import { SegmentsLink } from '@/body/segments/SegmentsLink';
import { measuresBothSides } from '@/body/sizes/girthSlots';
import { SizesCard } from '@/body/sizes/SizesCard';
import { weightSeries } from '@/body/sizes/sizeSeries';
import { SizesHistory } from '@/body/sizes/SizesHistory';
import { type BodySizesOfDiary, useBodySizes } from '@/body/sizes/useBodySizes';
import { DateSwitcher } from '@/body/tab/DateSwitcher';
import { Notice } from '@/body/tab/Notice';
import { Tiles } from '@/body/tab/Tiles';
import { useMeasurementDeletion } from '@/body/tab/useMeasurementDeletion';
import { useSizesEditor } from '@/body/tab/useSizesEditor';
import { useFreshBody } from '@/body/useFreshBody';
import { useWorkout } from '@/engine/useWorkout';
import { dateLong } from '@/foundation/language/days';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useCalmStart } from '@/foundation/useCalmStart';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useHintSlot } from '@/hints/useHintSlot';
import type { Profile } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { mainGoalOf } from '@/training-data/goals/questionnaire';
import { useProfileGoals } from '@/training-data/goals/useProfileGoals';
import { EmptyCard } from '@/workout-ui/progress/EmptyCard';

/** For measurements that this phone has never had. */
const PATIENCE_MS = 3000;

interface BodyTabProps {
  showToast: (request: ToastRequest) => void;
}

/** Weight, girths and body composition of the selected diary. */
export const BodyTab = memo(function BodyTab({ showToast }: BodyTabProps) {
  const diary = useVandelorix(session => session.selectedProfile);
  return (
    <>
      <FreshBody />
      {diary && <BodyPage key={diary.id} diary={diary} showToast={showToast} />}
    </>
  );
});

/** A component of its own, because every change of the address redraws it; so is `Sizes`. */
function FreshBody() {
  useFreshBody();
  return null;
}

interface SizesProps extends Pick<ComponentProps<typeof SizesCard>, 'weights' | 'onWrite'> {
  diary: Profile;
  sizes: BodySizesOfDiary;
}

function Sizes({ diary, sizes: { days, waiting, bothSides }, ...rest }: SizesProps) {
  return (
    <SizesCard
      {...rest}
      days={days}
      goal={mainGoalOf(useProfileGoals(diary.id))}
      sex={diary.gender}
      heightCm={diary.default_height_cm}
      bothSides={bothSides || measuresBothSides(days)}
      canEdit={useVandelorix(session => session.canEdit)}
      waiting={waiting}
    />
  );
}

function BodyPage({ diary, showToast }: BodyTabProps & { diary: Profile }) {
  const { isWide } = useFoldLayout();
  const canEdit = useVandelorix(session => session.canEdit);
  const measurements = useVandelorix(session => session.measurements);
  const selected = useVandelorix(session => session.selectedMeasurement);
  const sizes = useBodySizes();
  const { days } = sizes;
  const weights = useMemo(() => weightSeries(days, measurements), [days, measurements]);
  const editor = useSizesEditor(sizes, showToast);
  const { ask, sheet: deletion } = useMeasurementDeletion(showToast);
  const isCalm = useCalmBody(sizes.known);

  // The date and the tiles change at once, what lies below them a moment later.
  const following = useDeferredValue(selected);
  const later = following && measurements.includes(following) ? following : selected;
  const remove = useCallback(() => ask(later), [ask, later]);

  const start = (
    <>
      <Sizes diary={diary} sizes={sizes} weights={weights} onWrite={editor.open} />
      {selected ? <Heading /> : <NoComposition />}
      {canEdit && <AddButton />}
      {selected && <DateSwitcher measurements={measurements} selected={selected} />}
    </>
  );
  const tiles = selected && <Tiles measurements={measurements} selected={selected} />;
  const charts = (
    <>
      <MetricChart
        measurements={measurements}
        selectedId={later?.id ?? ''}
        wide={isWide}
        sizes={sizes}
        weights={weights}
      />
      <SizesHistory days={days} onEdit={canEdit ? editor.open : undefined} />
    </>
  );
  const Segments = isWide ? FoldSegmentsCard : SegmentsLink;
  const segments = later && (
    <Segments measurements={measurements} selectedIndex={measurements.indexOf(later)} />
  );
  const history = later && (
    <History
      measurements={measurements}
      selectedId={later.id}
      canDelete={canEdit}
      onDelete={ask}
      onDeleteSelected={canEdit ? remove : undefined}
      wide={isWide}
    />
  );
  const page = isWide ? (
    <View style={styles.columns}>
      <View style={styles.column}>
        {start}
        {segments}
        {tiles}
      </View>
      <View style={styles.column}>
        {charts}
        {history}
      </View>
    </View>
  ) : (
    <>
      {start}
      {tiles}
      {charts}
      {segments}
      {history}
      {canEdit && later && (
        <Button label={`Удалить замер ${dateLong(later.measured_on)}`} danger onPress={remove} />
      )}
    </>
  );
  return (
    <>
      <SessionNotice showsNotice={selected !== null} />
      {/* Drawn before the phone's own record of weights and girths is there, the page would jump. */}
      {sizes.ready && isCalm && page}
      {deletion}
      {editor.sheet}
    </>
  );
}

/** False for a moment, while something of the page is still to come. */
function useCalmBody(sizesAreKnown: boolean): boolean {
  const isComing = useVandelorix(session => session.bodyIsComing);
  // The hint above the page waits for the history.
  const isListed = useWorkout(store => store.history !== undefined);
  const offline = useVandelorix(session => session.offline);
  return useCalmStart((isComing || !sizesAreKnown || !isListed) && !offline, PATIENCE_MS);
}

function SessionNotice({ showsNotice }: { showsNotice: boolean }) {
  const error = useVandelorix(
    session => session.error || (session.bodyLoaded ? '' : session.bodyError),
  );
  const notice = useVandelorix(session => session.notice);
  if (error) return <Notice text={error} tone="worse" />;
  return showsNotice && notice ? <Notice text={notice} /> : null;
}

function NoComposition() {
  const isKnown = useVandelorix(session => session.bodyLoaded);
  return isKnown ? <EmptyCard title="Состав тела" body="Замеров InBody пока нет." /> : null;
}

const Heading = memo(function Heading() {
  const { ink } = useTheme();
  return (
    <Text accessibilityRole="header" style={[styles.heading, ink.text]}>
      Состав тела
    </Text>
  );
});

const AddButton = memo(function AddButton() {
  const router = useRouter();
  const hint = useHintSlot();
  function open() {
    hint?.target('body.add');
    router.navigate('/body-add');
  }
  return <Button label="+ Новый замер InBody" kind="outlined" onPress={open} />;
});

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: 16 },
  column: { flex: 1, minWidth: 0, gap: 10 },
  heading: { marginTop: 18, ...face('heavy', 20) },
});
