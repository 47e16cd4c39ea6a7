import { memo, useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { RecoveryBlock } from '@/progress/training/recovery/RecoveryBlock';
import type { WorkoutDetail } from '@/records/workoutRecords';
import { recoveryRows } from '@/training-data/recovery';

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
