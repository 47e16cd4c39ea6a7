import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Notice } from '@/body/tab/Notice';
import { useBodyBlocks } from '@/body/tab/useBodyBlocks';
import { useMeasurementsInView } from '@/body/useBodyRefresh';
import { useWorkout } from '@/engine/useWorkout';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { useCalmStart } from '@/foundation/useCalmStart';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useVandelorix } from '@/session/useVandelorix';
import { EmptyCard } from '@/workout-ui/progress/EmptyCard';

/** For measurements that this phone has never had. */
const PATIENCE_MS = 3000;

interface BodyTabProps {
  showToast: (request: ToastRequest) => void;
}

/** Weight, girths and body composition of the selected diary. */
export const BodyTab = memo(function BodyTab({ showToast }: BodyTabProps) {
  const { isWide } = useFoldLayout();
  const hasMeasurements = useVandelorix(session => session.selectedMeasurement !== null);
  useMeasurementsInView();
  const blocks = useBodyBlocks(isWide, showToast);
  const isLoaded = useVandelorix(session => session.bodyLoaded);
  const offline = useVandelorix(session => session.offline);
  // The hint above the page waits for the history.
  const isListed = useWorkout(store => store.history !== undefined);
  const isWhole = blocks.isKnown && isLoaded && isListed;
  const isCalm = useCalmStart(!isWhole && !offline, PATIENCE_MS);
  const { sizesCard, heading, add, dateSwitcher, tiles, chart } = blocks;
  const { sizesHistory, segments, history } = blocks;

  const page = !hasMeasurements ? (
    <Columns wide={isWide}>
      <>
        {sizesCard}
        <NoComposition />
        {add}
      </>
      <>
        {chart}
        {sizesHistory}
      </>
    </Columns>
  ) : isWide ? (
    <Columns wide>
      <>
        {sizesCard}
        {heading}
        {add}
        {dateSwitcher}
        {segments}
        {tiles}
      </>
      <>
        {chart}
        {sizesHistory}
        {history}
      </>
    </Columns>
  ) : (
    <>
      {sizesCard}
      {heading}
      {add}
      {dateSwitcher}
      {tiles}
      {chart}
      {sizesHistory}
      {segments}
      {history}
      {blocks.deleteButton}
    </>
  );
  return (
    <>
      <SessionNotice showsNotice={hasMeasurements} />
      {blocks.isRead && isCalm && page}
      {blocks.sheets}
    </>
  );
});

function SessionNotice({ showsNotice }: { showsNotice: boolean }) {
  const error = useVandelorix(session => session.error);
  const notice = useVandelorix(session => session.notice);
  if (error) return <Notice text={error} tone="worse" />;
  return showsNotice && notice ? <Notice text={notice} /> : null;
}

function NoComposition() {
  const isKnown = useVandelorix(session => session.bodyLoaded);
  return isKnown ? <EmptyCard title="Состав тела" body="Замеров InBody пока нет." /> : null;
}

/** Side by side where there is room. */
function Columns({ wide, children: [left, right] }: { wide: boolean; children: ReactNode[] }) {
  if (!wide) {
    return (
      <>
        {left}
        {right}
      </>
    );
  }
  return (
    <View style={styles.columns}>
      <View style={styles.column}>{left}</View>
      <View style={styles.column}>{right}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: 16 },
  column: { flex: 1, minWidth: 0, gap: 10 },
});
