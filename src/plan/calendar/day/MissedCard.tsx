import { memo } from 'react';

import { typo } from '@/foundation/language/russian';
import { workoutMeta } from '@/plan/calendar/calendarTexts';
import { DashedCard, type DashedCardProps } from '@/plan/calendar/day/DashedCard';

/** A plan whose day has gone by. */
export const MissedCard = memo(function MissedCard(card: DashedCardProps) {
  const from = card.workout.assigned_by_user_id ? typo('от тренера') : typo('по плану');
  return (
    <DashedCard
      {...card}
      pale
      spoken="не сделана"
      hint="Открыть план"
      tag={typo('не сделана')}
      meta={`${from} · ${workoutMeta(card.workout)}`}
    />
  );
});
