import { useWorkout } from '@/engine/useWorkout';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import type { FirstStepsModel } from '@/home/first-steps/useFirstSteps';
import { ActiveCard } from '@/home/hero/ActiveCard';
import { FirstCard } from '@/home/hero/FirstCard';
import { FreeCard } from '@/home/hero/FreeCard';
import { NextProgramCard } from '@/home/hero/NextProgramCard';
import { PlanCard } from '@/home/hero/PlanCard';
import { ProgramLine } from '@/home/hero/ProgramLine';
import { SuggestCard } from '@/home/hero/SuggestCard';
import type { FirstSuggestion } from '@/home/useFirstSuggestion';
import type { HomeDiary } from '@/home/useHomeDiary';
import type { HomeProgram } from '@/home/useHomeProgram';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';
import { matchesWorkoutTemplate } from '@/sets/programs/programs';
import type { TodayChoice } from '@/training-data/weekGlance';
import { type WorkoutOpening, useIsWorkoutOpening } from '@/workout-ui/useWorkoutOpening';

interface TodayCardProps {
  hero: TodayChoice['hero'];
  home: HomeDiary;
  program: HomeProgram;
  /** Stands in for a plan before the first workout. */
  suggestion: FirstSuggestion | null;
  /** How the user trains gives the first card its words. */
  steps: FirstStepsModel;
  /** Another phone runs a workout that the coach records. */
  coachLeads: boolean;
  opening: WorkoutOpening;
  /** The workout meant for today is being started. */
  onTodayStart: () => void;
  /** Any workout of the user's own choice. */
  onStart: () => void;
}

/** The one card that says what to do now. */
export function TodayCard(props: TodayCardProps) {
  const { hero, home, program, suggestion, steps, coachLeads, opening } = props;
  const { onTodayStart, onStart } = props;
  const { mode } = useFoldLayout();
  const ownId = useOwnProfile()?.id;
  const isOwn = useVandelorix(session => session.selectedProfile?.id === ownId);
  const canEdit = useWorkout(store => store.canEdit);
  const startPlanned = useWorkout(store => store.startPlanned);
  const { todaysPlan: plan, recovery } = home;
  const { card: programCard, next } = program;
  const isOpening = useIsWorkoutOpening(opening.opened, plan?.id);

  if (hero === 'active') return <ActiveCard />;
  if (hero === 'plan' && plan) {
    return (
      <PlanCard
        plan={plan}
        glance={home.glances.get(plan.id)}
        note={home.detailsById.get(plan.id)?.coach_note ?? null}
        recovery={recovery}
        busy={isOpening}
        onStart={() => {
          onTodayStart();
          opening.run(plan.id, startPlanned, '/active-workout');
        }}
        onOther={onStart}
        below={
          programCard && next && !matchesWorkoutTemplate(plan, next) ? (
            <ProgramLine program={programCard.program} next={next} />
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
        onOpenWorkout={program.openProgramWorkout}
        onCustom={onStart}
        onSwitch={program.openLibrary}
      />
    );
  }
  if (hero === 'first' && suggestion) {
    return (
      <SuggestCard
        title={suggestion.template.name}
        muscles={suggestion.muscles}
        onStart={() => {
          onTodayStart();
          program.startTemplate(suggestion.template);
        }}
        onOther={onStart}
      />
    );
  }
  if (hero === 'first') {
    return (
      <FirstCard
        variant={isOwn && (steps.role !== 'coached' || steps.hasCoach) ? steps.role : 'self'}
        coachPlan={steps.coachPlan}
        coachLeads={coachLeads}
        onStart={onStart}
      />
    );
  }
  return (
    <FreeCard
      hasHistory={home.hasHistory}
      recovery={recovery}
      onStart={onStart}
      large={mode === 'foldLandscape'}
    />
  );
}
