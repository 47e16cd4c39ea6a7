import { runningLine, runningTitle } from '@/coach/athlete/header/runningTexts';
import type { WorkoutListItem, WorkoutLead } from '@/records/workoutRecords';

const NOW = new Date(2026, 2, 4, 12).getTime();
const HOUR = 3_600_000;
const lead = (user_id: string, hoursAgo = 0): WorkoutLead => ({
  coach: user_id !== 'anna',
  active: true,
  last_at: new Date(NOW - hoursAgo * HOUR).toISOString(),
  user_id,
});
const athlete = { display_name: 'Анна Белова', gender: 'female' as const };

test.each([
  ['in_progress', lead('anna'), 'Анна уже начала на своём телефоне'],
  ['in_progress', lead('me', 2), 'Вы не завершили тренировку'],
  ['in_progress', lead('other'), 'Ведёт тренер'],
  ['in_progress', lead('other', 2), 'Тренер не завершил тренировку'],
  ['done', lead('anna'), 'Анна завершила тренировку на своём телефоне'],
  ['done', lead('other'), 'Тренировку завершил другой тренер'],
] as const)('%s, recorded by %j: %s', (status, by, title) =>
  expect(runningTitle({ status, lead: by }, athlete, 'me', NOW)).toBe(title),
);

test('a workout of another day says so', () => {
  const line = (daysAgo: number) =>
    runningLine(
      {
        title: 'Верх',
        started_at: new Date(NOW - daysAgo * 24 * HOUR).toISOString(),
      } as WorkoutListItem,
      NOW,
    ).replace(/\s/g, ' ');
  expect([line(0), line(3)]).toEqual([
    'Верх · открыть запись ›',
    'Верх · вс, 1 мар · открыть запись ›',
  ]);
});
