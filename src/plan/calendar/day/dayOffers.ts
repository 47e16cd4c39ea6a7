import type { CalendarDay } from '@/plan/calendar/calendarDays';
import type { WorkoutListItem } from '@/records/workoutRecords';

interface DayOffersInputs {
  day: CalendarDay;
  /** It is known what the day has. */
  isKnown: boolean;
  canEdit: boolean;
  /** The program has a next workout for the day. */
  hasOffer: boolean;
  /** A workout was copied, or is being copied. */
  hasClipboard: boolean;
  canPaste: boolean;
  isOfProgram: (workout: WorkoutListItem) => boolean;
}

/** What the pane of a day offers to do. */
export function dayOffers(inputs: DayOffersInputs) {
  const { day, isKnown, canEdit, hasOffer, hasClipboard, canPaste, isOfProgram } = inputs;
  const { done, plans, missed, past, today } = day;
  const mayOffer = canEdit && !past && hasOffer && done.length === 0 && !hasClipboard;
  const card = mayOffer && plans.length === 0;
  const isEmpty = isKnown && done.length + plans.length + missed.length === 0;
  return {
    program: card
      ? ('card' as const)
      : mayOffer && today && !plans.some(isOfProgram)
        ? ('row' as const)
        : null,
    note:
      !isEmpty || card ? null : past ? 'В этот день тренировок не было' : 'Ничего не запланировано',
    action: canPaste
      ? ('paste' as const)
      : canEdit && !past && !hasClipboard
        ? ('plan' as const)
        : null,
    pastWorkout: canEdit && past,
  };
}
