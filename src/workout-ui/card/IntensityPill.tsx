import { memo } from 'react';

import type { IntensityLevel } from '@/records/workoutRecords';
import { intensityLabels } from '@/training-data/trainingMath';
import { IntensityLevelPill } from '@/workout-ui/IntensityLevelPill';

interface IntensityPillProps {
  level: IntensityLevel;
  suggested: boolean;
  auto: boolean;
  /** Without it the pill only shows the level. */
  onPress?: () => void;
}

export const IntensityPill = memo(function IntensityPill({
  level,
  suggested,
  auto,
  onPress,
}: IntensityPillProps) {
  const spoken = [
    `${suggested ? 'Предложена интенсивность' : 'Интенсивность'} ${intensityLabels[level].toLowerCase()}`,
    !suggested && auto ? ', выбрана автоматически' : '',
    suggested ? ', выбрать' : ', изменить',
  ].join('');
  const note = suggested ? 'предложено' : auto ? 'авто' : null;
  return <IntensityLevelPill level={level} spoken={spoken} note={note} onPress={onPress} />;
});
