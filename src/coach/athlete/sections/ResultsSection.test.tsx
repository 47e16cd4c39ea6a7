import { render, screen } from '@testing-library/react-native';

import { ResultsSection } from '@/coach/athlete/sections/ResultsSection';
import type { AthleteRowState } from '@/coach/athlete/useAthleteRow';
import { WorkoutContext } from '@/engine/useWorkout';
import { workoutService } from '@/engine/workoutService';
import { session } from '@/session/sessionService';
import { SessionStoreContext } from '@/session/useVandelorix';

type Props = Parameters<typeof ResultsSection>[0];

test.each([
  ['nor does the list', null, 1],
  ['but the list names one', { day: '2026-03-02' }, 0],
])('the phone knows no workout, %s', async (_, last, count) => {
  const known = { row: { last }, unseen: new Set() } as unknown as AthleteRowState;
  const training = { results: [] } as unknown as Props['training'];
  await render(
    <SessionStoreContext value={session.store}>
      <WorkoutContext value={workoutService.store}>
        <ResultsSection {...({ training, known } as Props)} />
      </WorkoutContext>
    </SessionStoreContext>,
  );
  expect(screen.queryAllByText('Тренировок пока нет')).toHaveLength(count);
});
