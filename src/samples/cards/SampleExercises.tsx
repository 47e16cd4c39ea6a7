/*
 * Renders the running sample workout through several looks of the same card, and a finished
 * workout after the folded and read-only ones. The two workouts come from separate
 * useSampleWorkout calls, while the folded, read-only and wide cards share the views and actions
 * of the editable list at the top. Just that top list passes onMenu and onOneRm, so its cards
 * alone can set the ids that open the two sheets.
 */
import { useState } from 'react';

import { GroupTitle } from '@/foundation/ui/Group';
import { SampleCard } from '@/samples/cards/SampleCard';
import { SampleExerciseMenu } from '@/samples/cards/SampleMenus';
import { finishedWorkout, runningWorkout } from '@/samples/cards/sampleWorkouts';
import { useSampleWorkout } from '@/samples/cards/useSampleWorkout';
import { ManualOneRmSheet } from '@/workout-ui/one-rep-max/ManualOneRmSheet';

export function SampleExercises() {
  const running = useSampleWorkout(runningWorkout);
  const finished = useSampleWorkout(finishedWorkout);
  // Undefined when the workout has no exercises, so both single-card samples below test it before
  // they render.
  const [first] = running.views;
  const [menuOf, setMenuOf] = useState<string | null>(null);
  // Goes to its sheet as an exercise id, while menuOf is matched against the ids of workout
  // entries, so the two states can't stand in for each other.
  const [oneRmOf, setOneRmOf] = useState<string | null>(null);
  return (
    <>
      {running.views.map(view => (
        <SampleCard
          key={view.local.id}
          view={view}
          actions={running.actions}
          onMenu={setMenuOf}
          onOneRm={setOneRmOf}
        />
      ))}
      <SampleExerciseMenu
        workout={running.workout}
        entryId={menuOf}
        onClose={() => setMenuOf(null)}
      />
      <ManualOneRmSheet exerciseId={oneRmOf} onClose={() => setOneRmOf(null)} />
      <GroupTitle>Свёрнутые</GroupTitle>
      {running.views.slice(0, 5).map(view => (
        <SampleCard key={view.local.id} view={view} actions={running.actions} folded />
      ))}
      <GroupTitle>Только смотреть</GroupTitle>
      {first && <SampleCard view={first} actions={running.actions} editable={false} />}
      <GroupTitle>Законченная тренировка</GroupTitle>
      {finished.views.map(view => (
        <SampleCard key={view.local.id} view={view} actions={finished.actions} finished />
      ))}
      <GroupTitle>На широком экране</GroupTitle>
      {first && <SampleCard view={first} actions={running.actions} size="foldLandscape" />}
    </>
  );
}
