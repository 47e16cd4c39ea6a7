import { addDays, dayKey, startOfWeek } from '@/foundation/language/days';
import type { NextKind } from '@/home/nextWorkoutTexts';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { historyByWeek, type HistoryWeek, type WorkoutGlance } from '@/training-data/weekGlance';

type History = readonly WorkoutListItem[];

interface NextChoice {
  kind: NextKind;
  item: WorkoutListItem;
}

/** Today and this week's Sunday. */
export function thisWeekKeys(now = new Date()): { today: string; end: string } {
  return { today: dayKey(now), end: dayKey(addDays(startOfWeek(now), 6)) };
}

/** Plans with their day; a stored day may have a time behind it. */
const plansOf = (history: History) =>
  history.flatMap(item => {
    const day = item.scheduled_on?.slice(0, 10);
    return item.status === 'planned' && day ? [{ item, day }] : [];
  });

/** The first plan after today; on the same day the coach's goes first. */
export function nextPlanThisWeek(history: History, now?: Date): WorkoutListItem | null {
  const { today, end } = thisWeekKeys(now);
  const later = plansOf(history).filter(({ day }) => day > today && day <= end);
  const order = ({ day, item }: (typeof later)[number]) =>
    day + (item.assigned_by_user_id ? ' coach' : ' own');
  later.sort((a, b) => (order(a) < order(b) ? -1 : order(a) > order(b) ? 1 : 0));
  return later[0]?.item ?? null;
}

/** Today's plans count too. */
export function plansAheadThisWeek(history: History, now?: Date): number {
  const { today, end } = thisWeekKeys(now);
  return plansOf(history).filter(({ day }) => day >= today && day <= end).length;
}

export function historyThisWeek(history: History, now = new Date()): HistoryWeek | undefined {
  const monday = startOfWeek(now).getTime();
  return historyByWeek(history, now).find(({ key }) => key === monday);
}

/** What a wide screen previews beside the main card. */
export function chooseNextWorkout(
  todaysPlan: WorkoutListItem | null,
  laterPlan: WorkoutListItem | null,
  repeats: History,
  glances: ReadonlyMap<string, WorkoutGlance>,
  hasActive: boolean,
): NextChoice | null {
  if (todaysPlan && hasActive) return { kind: 'today', item: todaysPlan };
  if (laterPlan) return { kind: 'later', item: laterPlan };
  const strength = repeats.find(({ id }) =>
    glances.get(id)?.primary.some(muscle => muscle !== 'cardio'),
  );
  return strength ? { kind: 'repeat', item: strength } : null;
}

/**
 * A running workout that another phone records. What the athlete has taken over from the coach is
 * offered only to the athlete: that phone may be lost, or may have got no answer.
 */
export function findRunningElsewhere(
  history: History,
  profileId: string | undefined,
  activeId: string | undefined,
  isOwn: boolean,
): WorkoutListItem | null {
  const runs = ({ id, profile_id, status, lead }: WorkoutListItem) =>
    profile_id === profileId &&
    status === 'in_progress' &&
    id !== activeId &&
    (isOwn || lead?.coach !== false);
  return history.find(runs) ?? null;
}
