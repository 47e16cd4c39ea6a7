import { useWorkout } from '@/engine/useWorkout';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { ActiveCard } from '@/home/hero/ActiveCard';
import { FirstCard } from '@/home/hero/FirstCard';
import { FreeCard } from '@/home/hero/FreeCard';
import { NextProgramCard } from '@/home/hero/NextProgramCard';
import { PlanCard } from '@/home/hero/PlanCard';
import { ProgramLine } from '@/home/hero/ProgramLine';
import type { HomeDiary } from '@/home/useHomeDiary';
import type { HomeProgram } from '@/home/useHomeProgram';
import { matchesWorkoutTemplate } from '@/sets/programs/programs';
import type { TodayChoice } from '@/training-data/weekGlance';
import type { Opening } from '@/workout-ui/useOpening';

interface TodayCardProps {
  hero: TodayChoice['hero'];
  home: HomeDiary;
  program: HomeProgram;
  opening: Opening;
  /** The planned workout is being started. */
  onPlanStart: () => void;
  /** Any workout of the user's own choice. */
  onStart: () => void;
}

/** The one card that says what to do now. */
export function TodayCard({ hero, home, program, opening, onPlanStart, onStart }: TodayCardProps) {
  const { mode } = useFoldLayout();
  const canEdit = useWorkout(store => store.canEdit);
  const startPlanned = useWorkout(store => store.startPlanned);
  const { todaysPlan: plan, recovery } = home;
  const { card: programCard, next } = program;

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
        below={
          programCard && next && !matchesWorkoutTemplate(plan, next) ? (
            <ProgramLine
              program={programCard.program}
              next={next}
              onPress={() => program.openWorkout(next)}
            />
          ) : null
        }
      />
    );
  }
  if (hero === 'program' && programCard) {
    return (
      <NextProgramCard
        program={programCard.program}
        place={programCard.place}
        card={programCard.next}
        canEdit={canEdit}
        busy={false}
        onStart={() => next && program.startTemplate(next)}
        onOpenWorkout={program.openWorkout}
        onCustom={onStart}
        onSwitch={program.openLibrary}
      />
    );
  }
  // Before these two, for the first workout: SuggestCard.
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
