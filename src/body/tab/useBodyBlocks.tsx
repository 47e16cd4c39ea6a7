import { useRouter } from 'expo-router';
import { memo, useDeferredValue, useMemo } from 'react';
import { StyleSheet } from 'react-native';

import { History } from '@/body/history/History';
import { MetricChart } from '@/body/history/MetricChart';
import { FoldSegmentsCard } from '@/body/segments/FoldSegmentsCard';
import { SegmentsLink } from '@/body/segments/SegmentsLink';
import { measuresBothSides } from '@/body/sizes/girthSlots';
import { SizesCard } from '@/body/sizes/SizesCard';
import { weightSeries } from '@/body/sizes/sizeSeries';
import { SizesHistory } from '@/body/sizes/SizesHistory';
import { useBodySizes } from '@/body/sizes/useBodySizes';
import { sharedComparison, tileValues } from '@/body/tab/bodyTiles';
import { DateSwitcher } from '@/body/tab/DateSwitcher';
import { Tiles } from '@/body/tab/Tiles';
import { useMeasurementDeletion } from '@/body/tab/useMeasurementDeletion';
import { useSizesEditor } from '@/body/tab/useSizesEditor';
import { dateLong } from '@/foundation/language/days';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useHintSlot } from '@/hints/useHintSlot';
import { useVandelorix } from '@/session/useVandelorix';
import { mainGoalOf } from '@/training-data/goals/questionnaire';
import { useProfileGoals } from '@/training-data/goals/useProfileGoals';

/** What the page is made of; the page itself says where each stands. */
export function useBodyBlocks(wide: boolean, showToast: (request: ToastRequest) => void) {
  const diary = useVandelorix(session => session.selectedProfile);
  const canEdit = useVandelorix(session => session.canEdit);
  const measurements = useVandelorix(session => session.measurements);
  const selected = useVandelorix(session => session.selectedMeasurement);
  const sizes = useBodySizes();
  const editor = useSizesEditor(sizes, showToast);
  const deletion = useMeasurementDeletion(showToast);
  const goal = mainGoalOf(useProfileGoals(diary?.id));

  const { days, bothSides } = sizes;
  const weights = useMemo(() => weightSeries(days, measurements), [days, measurements]);
  const showsBoth = useMemo(() => bothSides || measuresBothSides(days), [bothSides, days]);
  const selectedId = selected?.id ?? '';
  const selectedIndex = measurements.findIndex(({ id }) => id === selectedId);
  const tiles = useMemo(
    () => tileValues(measurements, selectedIndex),
    [measurements, selectedIndex],
  );
  const shared = sharedComparison(tiles, selectedId);
  const present = useMemo(
    () => ({ measurements, selectedId, selectedIndex }),
    [measurements, selectedId, selectedIndex],
  );
  // The date and the tiles change at once, what lies below them a moment later.
  const following = useDeferredValue(present);
  // The first measurements are shown at once, because the page would otherwise say that there are
  // none.
  const later = following.selectedIndex < 0 ? present : following;
  const Segments = wide ? FoldSegmentsCard : SegmentsLink;
  const deleteSelected = () => {
    if (selected) deletion.ask(selected);
  };

  return {
    /** The phone's own record of weights and girths is there: drawn before it, the page would jump. */
    isRead: sizes.ready,
    isKnown: sizes.known,
    sizesCard: diary && (
      <SizesCard
        days={days}
        weights={weights}
        goal={goal}
        sex={diary.gender}
        heightCm={diary.default_height_cm}
        bothSides={showsBoth}
        canEdit={canEdit}
        waiting={sizes.waiting}
        onWrite={editor.open}
      />
    ),
    heading: <Heading />,
    add: canEdit && <AddButton />,
    dateSwitcher: (
      <DateSwitcher
        measurements={measurements}
        selectedIndex={selectedIndex}
        compareTo={shared ?? measurements[selectedIndex - 1] ?? null}
      />
    ),
    tiles: <Tiles tiles={tiles} selectedId={selectedId} sharedPrev={shared !== null} />,
    chart: (
      <MetricChart
        key={diary?.id}
        measurements={later.measurements}
        selectedId={later.selectedId}
        wide={wide}
        sizes={sizes}
        weights={weights}
      />
    ),
    sizesHistory: <SizesHistory days={days} onEdit={canEdit ? editor.open : undefined} />,
    segments: <Segments measurements={later.measurements} selectedIndex={later.selectedIndex} />,
    history: (
      <History
        measurements={later.measurements}
        selectedId={later.selectedId}
        canDelete={canEdit}
        onDelete={deletion.ask}
        onDeleteSelected={canEdit ? deleteSelected : undefined}
        wide={wide}
      />
    ),
    deleteButton: canEdit && selected && (
      <Button
        label={`Удалить замер ${dateLong(selected.measured_on)}`}
        danger
        onPress={deleteSelected}
      />
    ),
    sheets: (
      <>
        {deletion.sheet}
        {editor.sheet}
      </>
    ),
  };
}

const Heading = memo(function Heading() {
  const { colors } = useTheme();
  return (
    <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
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

const styles = StyleSheet.create({ heading: { marginTop: 18, ...face('heavy', 20) } });
