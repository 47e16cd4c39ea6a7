import { chooseNextWorkout, nextPlanThisWeek, plansAheadThisWeek } from '@/home/homePlans';
import type { WorkoutListItem } from '@/records/workoutRecords';
import type { WorkoutGlance } from '@/training-data/weekGlance';

const WEDNESDAY = new Date(2024, 4, 15, 23, 30);
const SUNDAY = new Date(2024, 4, 19, 9);

const plan = (day: number, id = String(day), more: Partial<WorkoutListItem> = {}) =>
  ({ id, status: 'planned', scheduled_on: `2024-05-${day}`, ...more }) as WorkoutListItem;

test('the next plan lies after today and before the next Monday; the coach goes first', () => {
  const plans = [
    plan(20),
    plan(18, 'own'),
    plan(18, 'coach', { scheduled_on: '2024-05-18T00:00:00Z', assigned_by_user_id: 'coach' }),
    plan(19),
    plan(15),
    plan(14),
    plan(17, 'done', { status: 'done' }),
  ];
  expect(nextPlanThisWeek(plans, WEDNESDAY)?.id).toBe('coach');
  expect(plansAheadThisWeek(plans, WEDNESDAY)).toBe(4);
  expect(nextPlanThisWeek(plans, SUNDAY)).toBeNull();
  expect(plansAheadThisWeek(plans, SUNDAY)).toBe(1);
});

test('a wide screen previews the displaced plan, then the next one, then strength work', () => {
  const today = plan(15);
  const later = plan(17);
  const repeats = [plan(10, 'run'), plan(9, 'legs')];
  const glances = new Map([
    ['run', { primary: ['cardio'] } as WorkoutGlance],
    ['legs', { primary: ['quads'] } as WorkoutGlance],
  ]);
  const choice = (...[plans, active]: [(WorkoutListItem | null)[], boolean]) => {
    const next = chooseNextWorkout(plans[0] ?? null, plans[1] ?? null, repeats, glances, active);
    return next && `${next.kind} ${next.item.id}`;
  };
  expect(choice([today, later], true)).toBe('today 15');
  expect(choice([today, later], false)).toBe('later 17');
  expect(choice([today, null], false)).toBe('repeat legs');
});
