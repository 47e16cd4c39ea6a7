import { memo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { RecoveryBlock } from '@/progress/training/recovery/RecoveryBlock';
import { useRecentRecovery } from '@/training-data/useWorkoutDetails';

export const FoldRecoveryCard = memo(function FoldRecoveryCard() {
  const history = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  const { rows, loading, complete, empty } = useRecentRecovery(history, catalogById);
  return <RecoveryBlock wide rows={rows} loading={loading} complete={complete} empty={empty} />;
});
