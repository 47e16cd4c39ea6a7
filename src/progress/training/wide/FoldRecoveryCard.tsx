import { memo, useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { RecoveryBlock } from '@/progress/training/recovery/RecoveryBlock';
import { RECOVERY_ROWS } from '@/progress/training/RecoveryCard';
import { useRecentRecovery } from '@/training-data/useWorkoutDetails';

export const FoldRecoveryCard = memo(function FoldRecoveryCard() {
  const history = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  const { rows, loading, complete, empty } = useRecentRecovery(history, catalogById);
  const first = useMemo(() => rows.slice(0, RECOVERY_ROWS), [rows]);
  return <RecoveryBlock wide rows={first} loading={loading} complete={complete} empty={empty} />;
});
