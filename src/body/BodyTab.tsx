import { useFocusEffect } from 'expo-router/react-navigation';
import { memo, useCallback, useDeferredValue, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { History } from '@/body/history/History';
import { MetricChart } from '@/body/history/MetricChart';
import { FoldSegmentsCard } from '@/body/segments/FoldSegmentsCard';
import { SegmentsLink } from '@/body/segments/SegmentsLink';
import { DiarySizesCard } from '@/body/sizes/DiarySizesCard';
import { weightSeries } from '@/body/sizes/sizeSeries';
import { SizesHistory } from '@/body/sizes/SizesHistory';
import { useBodySizes } from '@/body/sizes/useBodySizes';
import { CompositionHead } from '@/body/tab/CompositionHead';
import { Notice } from '@/body/tab/Notice';
import { Tiles } from '@/body/tab/Tiles';
import { useBodyIsReady } from '@/body/tab/useBodyIsReady';
import { useMeasurementDeletion } from '@/body/tab/useMeasurementDeletion';
import { useSizesEditor } from '@/body/tab/useSizesEditor';
import { useRefreshBodyOnOpen } from '@/body/useRefreshBodyOnOpen';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import type { Measurement, Profile } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';

interface BodyTabProps {
  showToast: (request: ToastRequest) => void;
}

/** Weight, girths and body composition of the selected diary. */
export const BodyTab = memo(function BodyTab({ showToast }: BodyTabProps) {
  const diary = useVandelorix(session => session.selectedProfile);
  useRefreshBodyOnOpen();
  return diary && <BodyPage key={diary.id} diary={diary} showToast={showToast} />;
});

function BodyPage({ diary, showToast }: BodyTabProps & { diary: Profile }) {
  const { isWide } = useFoldLayout();
  const canEdit = useVandelorix(session => session.canEdit);
  const measurements = useVandelorix(session => session.measurements);
  const selected = useVandelorix(session => session.selectedMeasurement);
  const selectedBelow = useSelectedBelow(selected, measurements);
  const sizes = useBodySizes();
  const { days } = sizes;
  const weights = useMemo(() => weightSeries(days, measurements), [days, measurements]);
  const isReady = useBodyIsReady(sizes);
  const editor = useSizesEditor(sizes, showToast);
  const deletion = useMeasurementDeletion(showToast);

  const start = (
    <>
      <DiarySizesCard diary={diary} sizes={sizes} weights={weights} onWrite={editor.open} />
      <CompositionHead measurements={measurements} selected={selected} canEdit={canEdit} />
    </>
  );
  const tiles = selected && <Tiles measurements={measurements} selected={selected} />;
  const charts = (
    <>
      <MetricChart
        measurements={measurements}
        selectedId={selectedBelow?.id ?? ''}
        wide={isWide}
        sizes={sizes}
        weights={weights}
      />
      <SizesHistory days={days} onEdit={canEdit ? editor.open : undefined} />
    </>
  );
  const Segments = isWide ? FoldSegmentsCard : SegmentsLink;
  const segments = selectedBelow && (
    <Segments measurements={measurements} selectedIndex={measurements.indexOf(selectedBelow)} />
  );
  const history = selectedBelow && (
    <History
      measurements={measurements}
      selectedId={selectedBelow.id}
      canDelete={canEdit}
      onDelete={deletion.ask}
      onDeleteSelected={canEdit ? () => deletion.ask(selectedBelow) : undefined}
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
    </>
  );
  return (
    <>
      <SessionNotice hasComposition={selected !== null} />
      {isReady && page}
      {deletion.sheet}
      {editor.sheet}
    </>
  );
}

/** The date and the tiles show another measurement at once, what lies below them a moment later. */
function useSelectedBelow(selected: Measurement | null, measurements: readonly Measurement[]) {
  const before = useDeferredValue(selected);
  return before && measurements.includes(before) ? before : selected;
}

/** What went wrong, else what has just happened to a measurement. It is old news once the page was left. */
function SessionNotice({ hasComposition }: { hasComposition: boolean }) {
  const error = useVandelorix(
    session => session.error || (session.bodyLoaded ? '' : session.bodyError),
  );
  const notice = useVandelorix(session => session.notice);
  const setError = useVandelorix(session => session.setError);
  const setNotice = useVandelorix(session => session.setNotice);
  useFocusEffect(
    useCallback(
      () => () => {
        setError('');
        setNotice('');
      },
      [setError, setNotice],
    ),
  );
  if (error) return <Notice text={error} tone="worse" />;
  return hasComposition && notice ? <Notice text={notice} /> : null;
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: 16 },
  column: { flex: 1, minWidth: 0, gap: 10 },
});
