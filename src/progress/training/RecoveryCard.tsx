import { memo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { RecoveryBlock } from '@/progress/training/recovery/RecoveryBlock';
import { useRecentRecovery } from '@/training-data/useWorkoutDetails';

export const RecoveryCard = memo(function RecoveryCard({ wide }: { wide?: boolean }) {
  const history = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  return <RecoveryBlock wide={wide} {...useRecentRecovery(history, catalogById)} />;
});

export const FoldRecoveryCard = () => <RecoveryCard wide />;
