import { memo, type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { InSteps } from '@/body/tab/InSteps';
import { Notice } from '@/body/tab/Notice';
import { useBodyBlocks } from '@/body/tab/useBodyBlocks';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { HintSpot } from '@/hints/FloatingHint';
import { useHintSlot } from '@/hints/useHintSlot';
import { useVandelorix } from '@/session/useVandelorix';
import { EmptyCard } from '@/workout-ui/progress/ProgressKit';

interface BodyTabProps {
  showToast: (request: ToastRequest) => void;
}

/** Weight, girths and body composition of the selected diary. */
export const BodyTab = memo(function BodyTab({ showToast }: BodyTabProps) {
  const { isWide } = useFoldLayout();
  // The phone was folded or unfolded while the page was open.
  const [layouts, setLayouts] = useState({ isWide, changed: false });
  if (layouts.isWide !== isWide) setLayouts({ isWide, changed: true });
  const isFolded = layouts.changed;
  const hasMeasurements = useVandelorix(session => session.selectedMeasurement !== null);
  const blocks = useBodyBlocks(isWide, showToast);
  const { sizesCard, heading, add, dateSwitcher, tiles, chart } = blocks;
  const { sizesHistory, segments, history } = blocks;

  const page = !hasMeasurements ? (
    <Columns wide={isWide}>
      <InSteps whole={isFolded}>
        {sizesCard}
        <NoComposition />
        {add}
        <AddHint />
      </InSteps>
      <InSteps whole={isFolded}>
        {chart}
        {sizesHistory}
      </InSteps>
    </Columns>
  ) : isWide ? (
    <Columns wide>
      <InSteps whole={isFolded}>
        {sizesCard}
        {heading}
        {add}
        {dateSwitcher}
        {segments}
        {tiles}
      </InSteps>
      <InSteps whole={isFolded}>
        {chart}
        {sizesHistory}
        {history}
      </InSteps>
    </Columns>
  ) : (
    <InSteps whole={isFolded}>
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
    </InSteps>
  );
  return (
    <>
      <SessionNotice showsNotice={hasMeasurements} />
      {page}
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

/** Under the header it would hide the first thing that an empty page offers. */
function AddHint() {
  const hint = useHintSlot();
  return <HintSpot hangs>{hint?.plate('body.add', { edge: 'top', at: 48 })}</HintSpot>;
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
