import { NBSP, typo } from '@/foundation/language/russian';
import type { HomeDiary } from '@/home/useHomeDiary';
import { HistoryPlaceholder, WeekHistory, type WorkoutRow } from '@/home/week/WeekHistory';
import { Awaited } from '@/workout-ui/Awaited';

interface HomeHistoryProps {
  home: HomeDiary;
  rows: readonly WorkoutRow[];
  onAll: () => void;
}

/** The end of the phone's page: this week's workouts, or why there are none to show. */
export function HomeHistory({ home, rows, onAll }: HomeHistoryProps) {
  if (home.first) return <HistoryPlaceholder />;
  if (!home.progress) return <Awaited list="history" />;
  const { week, goal } = home.progress;
  return (
    <WeekHistory
      count={`${week.done}${NBSP}из${NBSP}${goal}`}
      label={`Эта неделя: ${week.done} из ${goal}`}
      empty={typo('На этой неделе тренировок пока нет.')}
      rows={rows}
      onAll={onAll}
    />
  );
}
