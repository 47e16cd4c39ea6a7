import { memo } from 'react';

import { typo } from '@/foundation/language/russian';
import { workoutMeta } from '@/plan/calendar/calendarTexts';
import { DashedCard, type DashedCardProps } from '@/plan/calendar/day/DashedCard';
import { Pill } from '@/plan/calendar/day/Pill';

interface PlanCardProps extends DashedCardProps {
  program: string | null;
}

/** A workout that is still to be done. */
export const PlanCard = memo(function PlanCard({ program, ...card }: PlanCardProps) {
  const special = card.workout.assigned_by_user_id ? typo('от тренера') : program;
  const tag = special ?? typo('по плану');
  return (
    <DashedCard
      {...card}
      spoken={tag}
      hint="Открыть"
      tag={tag}
      pill={special ? <Pill>{special}</Pill> : undefined}
      meta={workoutMeta(card.workout)}
    />
  );
});
