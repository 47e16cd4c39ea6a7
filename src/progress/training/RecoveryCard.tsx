import { memo, useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { RecoveryBlock } from '@/progress/training/recovery/RecoveryBlock';
import type { WorkoutDetail } from '@/records/workoutRecords';
import { recoveryRows } from '@/training-data/recovery';
import { useRecentRecovery } from '@/training-data/useWorkoutDetails';

interface RecoveryCardProps {
  details: readonly WorkoutDetail[];
  loading: boolean;
  complete: boolean;
  empty: boolean;
}

export const RecoveryCard = memo(function RecoveryCard({ details, ...load }: RecoveryCardProps) {
  const catalogById = useWorkout(store => store.catalogById);
  const rows = useMemo(() => recoveryRows(details, catalogById), [details, catalogById]);
  return <RecoveryBlock rows={rows} {...load} />;
});

export const FoldRecoveryCard = memo(function FoldRecoveryCard() {
  const history = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  return <RecoveryBlock wide {...useRecentRecovery(history, catalogById)} />;
});
