import { useState } from 'react';

import { GroupTitle } from '@/foundation/ui/Group';
import { ManualOneRmSheet } from '@/workout-ui/ManualOneRmSheet';
import { SampleCard } from '@/workout-ui/samples/SampleCard';
import { SampleExerciseMenu } from '@/workout-ui/samples/SampleMenus';
import { finishedWorkout, runningWorkout } from '@/workout-ui/samples/sampleWorkouts';
import { useSampleWorkout } from '@/workout-ui/samples/useSampleWorkout';

export function SampleExercises() {
  const running = useSampleWorkout(runningWorkout);
  const finished = useSampleWorkout(finishedWorkout);
  const [first] = running.views;
  const [menuOf, setMenuOf] = useState<string | null>(null);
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
