import { useWorkout } from '@/engine/useWorkout';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { ActiveCard } from '@/home/hero/ActiveCard';
import { FirstCard } from '@/home/hero/FirstCard';
import { FreeCard } from '@/home/hero/FreeCard';
import { PlanCard } from '@/home/hero/PlanCard';
import type { HomeDiary } from '@/home/useHomeDiary';
import type { Opening } from '@/home/useOpening';
import type { TodayChoice } from '@/training-data/weekGlance';

interface TodayCardProps {
  hero: TodayChoice['hero'];
  home: HomeDiary;
  opening: Opening;
  /** The planned workout is being started. */
  onPlanStart: () => void;
  /** Any workout of the user's own choice. */
  onStart: () => void;
}

/** The one card that says what to do now. */
export function TodayCard({ hero, home, opening, onPlanStart, onStart }: TodayCardProps) {
  const { mode } = useFoldLayout();
  const startPlanned = useWorkout(store => store.startPlanned);
  const { todaysPlan: plan, recovery } = home;

  if (hero === 'active') return <ActiveCard />;
  if (hero === 'plan' && plan) {
    return (
      <PlanCard
        plan={plan}
        glance={home.glances.get(plan.id)}
        note={home.detailsById.get(plan.id)?.coach_note ?? null}
        recovery={recovery}
        busy={opening.busyId === plan.id}
        onStart={() => {
          onPlanStart();
          opening.run(plan.id, startPlanned, '/active-workout');
        }}
        onOther={onStart}
        // ProgramLine, once the home knows the active program.
        below={null}
      />
    );
  }
  // Before these two: NextProgramCard and, for the first workout, SuggestCard.
  if (hero === 'first') return <FirstCard variant="self" onStart={onStart} />;
  return (
    <FreeCard
      hasHistory={home.hasHistory}
      recovery={recovery}
      onStart={onStart}
      large={mode === 'foldLandscape'}
    />
  );
}
