import { NBSP } from '@/foundation/language/russian';
import { sectionLabel } from '@/onboarding/first-week/weekAnswers';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { templatesToWeekChoice, type FirstWeekPlan } from '@/training-data/goals/firstWeek';

/** What the user should know about the proposed week; null when it is as he wished. */
export function weekNote(week: FirstWeekPlan): string | null {
  if (week.fallback) {
    const [wanted, found] = [sectionLabel(week.goalSection), sectionLabel(week.section)];
    return `В разделе «${wanted}» нет подходящего набора. В плане — упражнения из раздела «${found}».`;
  }
  return week.daysChosen ? null : 'Даты можно изменить в календаре.';
}

/** "Верх и Низ — по очереди" */
export function rotationLine(rotation: WorkoutTemplate[]): string {
  const { title, sub } = templatesToWeekChoice(rotation);
  return `${title}${NBSP}— ${sub}`;
}
