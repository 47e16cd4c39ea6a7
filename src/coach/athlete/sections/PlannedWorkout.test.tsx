import { render, screen } from '@testing-library/react-native';

import { ResultLinks } from '@/coach/athlete/result/ResultLinks';
import { PlannedWorkout } from '@/coach/athlete/sections/PlannedWorkout';
import { WorkoutContext } from '@/engine/useWorkout';
import { workoutService } from '@/engine/workoutService';
import { createStore } from '@/foundation/store/store';
import type { AccountUser } from '@/records/accountRecords';
import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { session } from '@/session/sessionService';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';

type Props = Parameters<typeof PlannedWorkout>[0];

test.each([
  ['the athlete’s own plan', null, null, ['Перенести', 'Убрать', 'Копировать другим']],
  ['his plan', 'coach', null, ['Перенести', 'Убрать', 'Копировать другим']],
  ['another coach’s plan', 'colleague', null, ['Копировать другим']],
  ['a plan that is under way here', 'coach', 'plan', ['Копировать другим']],
])('a coach is offered what he may do with %s', async (_, madeBy, activeId, offered) => {
  const user = { id: 'coach' } as AccountUser;
  const account = { ...session.store.get(), session: { user, profiles: [] }, canEdit: true };
  const active = activeId ? ({ id: activeId } as LocalWorkout) : null;
  const plan = { id: 'plan', title: 'Ноги', fromCoach: false, madeBy, exercises: 0 };
  const detail = { id: 'plan', status: 'planned', assigned_by_user_id: madeBy } as WorkoutDetail;
  await render(
    <SessionStoreContext value={createStore<SessionContext>(account)}>
      <WorkoutContext value={createStore({ ...workoutService.store.get(), active })}>
        <PlannedWorkout
          {...({ plan, day: '2026-03-05', today: '2026-03-04', menuOf: 'plan' } as Props)}
        />
        <ResultLinks workout={detail} />
      </WorkoutContext>
    </SessionStoreContext>,
  );
  const labels = ['Перенести', 'Убрать', 'Копировать другим'];
  const isShown = (name: string) => screen.queryAllByRole('button', { name }).length > 0;
  expect(labels.filter(isShown)).toEqual(offered);
  expect(isShown('Изменить план')).toBe(offered.includes('Перенести'));
});
