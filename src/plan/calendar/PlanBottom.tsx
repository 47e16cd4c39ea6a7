import { memo, type ReactNode, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { Over } from '@/foundation/ui/Over';
import { undatedPlans } from '@/plan/calendar/calendarDays';
import { PlanPrograms } from '@/plan/calendar/PlanPrograms';
import type { WorkoutListItem } from '@/records/workoutRecords';
import type { Program } from '@/sets/programs/programs';

interface PlanBottomProps {
  history: readonly WorkoutListItem[];
  program: Program | null;
  planCard: (workout: WorkoutListItem) => ReactNode;
}

/** The part of the page that belongs to no single day. */
export const PlanBottom = memo(function PlanBottom({
  history,
  program,
  planCard,
}: PlanBottomProps) {
  const undated = useMemo(() => undatedPlans(history), [history]);
  return (
    <>
      {undated.length > 0 && (
        <View style={styles.undated}>
          <Over>БЕЗ ДАТЫ</Over>
          {undated.map(planCard)}
        </View>
      )}
      <PlanPrograms current={program} />
    </>
  );
});

const styles = StyleSheet.create({ undated: { marginTop: 26, gap: 8 } });
