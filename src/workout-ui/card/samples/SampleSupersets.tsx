import { useState } from 'react';

import type { SupersetGroup } from '@/records/workoutTypes';
import { restTiming } from '@/training-data/workout/restWindow';
import { supersets } from '@/training-data/workout/supersets';
import { ExerciseList } from '@/workout-ui/card/ExerciseList';
import { supersetWorkout } from '@/workout-ui/card/samples/sampleWorkouts';
import { useSampleWorkout } from '@/workout-ui/card/samples/useSampleWorkout';
import { SupersetCard } from '@/workout-ui/card/SupersetCard';

type Sample = ReturnType<typeof useSampleWorkout>;

export function SampleSupersets() {
  const sample = useSampleWorkout(supersetWorkout);
  const [selected, setSelected] = useState('a1');
  const groups = supersets(sample.workout);
  return (
    <>
      {groups.map(superset => (
        <Superset key={superset.group} sample={sample} superset={superset} />
      ))}
      <ExerciseList
        views={sample.views}
        supersets={groups}
        selectedId={selected}
        currentId="a2"
        onSelect={setSelected}
      />
      <ExerciseList
        views={sample.views}
        selectedId={selected}
        currentId={null}
        onSelect={setSelected}
        finished
      />
    </>
  );
}

function Superset({ sample, superset }: { sample: Sample; superset: SupersetGroup }) {
  const [expanded, setExpanded] = useState(true);
  const [weightAsked, setWeightAsked] = useState<string | null>(null);
  const { actions } = sample;
  const views = sample.views.filter(view => superset.members.includes(view.local));
  return (
    <SupersetCard
      superset={superset}
      views={views}
      size="phone"
      editable
      expanded={expanded}
      onToggleExpanded={() => setExpanded(!expanded)}
      current={superset.letter === 'А'}
      restWindow={restTiming(views, null)}
      focusWeightSetId={weightAsked}
      onToggleSet={actions.toggle}
      onUpdateSet={actions.update}
      onRemoveSet={actions.remove}
      onAddRound={() => superset.members.forEach(member => actions.add(member.id))}
      onMenu={() => undefined}
      onNeedWeight={(_, setId) => setWeightAsked(setId)}
      onTechnique={() => undefined}
      onSetMenu={() => undefined}
    />
  );
}
