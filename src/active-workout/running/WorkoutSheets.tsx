import { moveNotes } from '@/active-workout/drag/dropGeometry';
import { RestSettingsSheet } from '@/active-workout/rest/RestSettingsSheet';
import { setMenuOf } from '@/active-workout/running/actions/setMenuOf';
import { swapOptions } from '@/active-workout/running/actions/swapOptions';
import { roundPlace } from '@/active-workout/running/actions/workoutFacts';
import { WorkoutLoadSheet } from '@/active-workout/running/header/WorkoutHeader';
import type { RunningProps, RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useWeightSteps } from '@/engine/useWeightSteps';
import { useWorkout } from '@/engine/useWorkout';
import { TechniqueSheet } from '@/exercises/technique/TechniqueSheet';
import { usesWeight } from '@/foundation/language/exerciseWords';
import { NBSP, typo } from '@/foundation/language/russian';
import { useStore } from '@/foundation/store/useStore';
import { useUserEquipment } from '@/training-data/goals/useTrainingPreferences';
import { joinCandidates } from '@/training-data/workout/regroup';
import { unitPosition } from '@/training-data/workout/supersets';
import { ManualOneRmSheet } from '@/workout-ui/one-rep-max/ManualOneRmSheet';
import { ExerciseMenuSheet } from '@/workout-ui/sheets/ExerciseMenuSheet';
import { SetMenuSheet } from '@/workout-ui/sheets/SetMenuSheet';
import { SupersetMenuSheet } from '@/workout-ui/sheets/SupersetMenuSheet';
import type { MovePlace, SwapModel } from '@/workout-ui/sheets/swapModel';

interface MenuProps {
  running: RunningWorkout;
}

/** Everything that opens over the running workout. While nothing is open it is not drawn again. */
export function WorkoutSheets({ running }: RunningProps) {
  const opened = useStore(running, now => (now.here.sheet ? now : null));
  return <Sheets running={opened ?? running.get()} />;
}

function Sheets({ running }: MenuProps) {
  const { workout, here, catalogById, actions, toast, canEdit } = running;
  const { sheet } = here;
  const close = () => actions.openSheet(null);
  const oneRmOf = sheet?.type === 'oneRm' ? sheet.exerciseId : null;
  // True when the loads to aim at were worked out at the start, so that a new maximum doesn't
  // change them.
  const isFixed = workout.exercises.some(
    entry => entry.exercise_id === oneRmOf && entry.server?.reference_one_rm_kg,
  );
  return (
    <>
      {!(running.large && !running.wide) && <WorkoutLoadSheet running={running} />}
      <ManualOneRmSheet
        exerciseId={oneRmOf}
        showToast={toast.show}
        footnote={
          isFixed
            ? typo('Коридор этой тренировки не изменится — новый максимум подействует со следующей')
            : null
        }
        onClose={close}
      />
      <TechniqueSheet
        exercise={(sheet?.type === 'technique' && catalogById.get(sheet.exerciseId)) || null}
        onProgress={exercise => {
          close();
          actions.openExercise(exercise.id);
        }}
        onClose={close}
      />
      {canEdit && (
        <>
          <RestSettingsSheet
            visible={sheet?.type === 'rest'}
            view={running.shown}
            onClose={close}
          />
          <SetMenu running={running} />
          <ExerciseMenu running={running} />
          <SupersetMenu running={running} />
        </>
      )}
    </>
  );
}

function SetMenu({ running }: MenuProps) {
  const { workout, views, here, actions, large, wide } = running;
  const set = here.sheet?.type === 'set' ? here.sheet.set : null;
  return (
    <SetMenuSheet
      menu={set && setMenuOf(set, { workout, views, hasCells: wide || !large })}
      onAction={action => set && actions.chooseInSetMenu(set, action)}
      onClose={() => actions.openSheet(null)}
      onDismiss={actions.setMenuGone}
    />
  );
}

function ExerciseMenu({ running }: MenuProps) {
  const { workout, groups, here, catalogById, actions } = running;
  const steps = useWeightSteps();
  const swapFor = useSwapOptions(running);
  const id = here.sheet?.type === 'exercise' ? here.sheet.entryId : '';
  const index = workout.exercises.findIndex(entry => entry.id === id);
  const entry = workout.exercises[index];
  const exerciseId = entry?.exercise_id ?? '';
  const before = workout.exercises.slice(0, index);
  return (
    <ExerciseMenuSheet
      exercise={entry ?? null}
      workout={workout}
      catalog={catalogById}
      nextLetterIndex={
        groups.filter(({ members: [first] }) => first && before.includes(first)).length
      }
      candidates={joinCandidates(workout, id)}
      place={placeOf(id, running)}
      swap={swapFor(id)}
      weightStep={
        steps.canEdit && usesWeight(catalogById.get(exerciseId)?.kind ?? 'weight_reps')
          ? { kg: steps.stepOf(exerciseId), onSave: kg => steps.save(exerciseId, kg) }
          : null
      }
      dragHint={dragHint(running)}
      onJoin={other => actions.join(id, other)}
      onMove={delta => actions.move(id, delta)}
      onReplace={other => actions.replace(id, other)}
      onSearch={() => actions.searchReplacement(id)}
      onRemove={() => actions.store().removeExercise(id)}
      onClose={() => actions.openSheet(null)}
    />
  );
}

function SupersetMenu({ running }: MenuProps) {
  const { workout, groups, here, catalogById, actions } = running;
  const swapFor = useSwapOptions(running);
  const opened = here.sheet?.type === 'superset' ? here.sheet.group : null;
  const superset = groups.find(({ group }) => group === opened);
  const first = superset?.members[0]?.id ?? '';
  const group = superset?.group ?? 0;
  return (
    <SupersetMenuSheet
      superset={superset ?? null}
      catalog={catalogById}
      roundText={superset ? `круг${NBSP}${roundPlace(superset.members)}` : ''}
      candidates={superset ? joinCandidates(workout, first) : []}
      place={superset && placeOf(first, running)}
      swapFor={swapFor}
      dragHint={dragHint(running)}
      onMove={delta => actions.move(first, delta)}
      onReplace={actions.replace}
      onSearch={actions.searchReplacement}
      onSwap={() => actions.store().swapSuperset(group)}
      onAddThird={entryId => actions.join(first, entryId)}
      onSplit={() => actions.split(group)}
      onRemove={actions.removeMember}
      onClose={() => actions.openSheet(null)}
    />
  );
}

/** Worked out only for a menu that is open. */
function useSwapOptions({ workout, catalogById }: RunningWorkout) {
  const catalog = useWorkout(store => store.catalog);
  const lastDone = useWorkout(store => store.lastDone);
  const equipment = useUserEquipment();
  return (entryId: string): SwapModel | null => {
    const entry = workout.exercises.find(({ id }) => id === entryId);
    return entry && catalog
      ? swapOptions(entry, { workout, catalog, catalogById, equipment, lastDone })
      : null;
  };
}

function placeOf(entryId: string, { workout, units, views }: RunningWorkout): MovePlace | null {
  const position = unitPosition(workout, entryId);
  return position && { ...position, ...moveNotes(units, views, position.index) };
}

function dragHint({ canDrag, large, wide }: RunningWorkout): string | null {
  if (!canDrag || (large && !wide)) return null;
  return wide
    ? 'Или удерживайте строку в списке «Упражнения» и перетащите'
    : 'Или удерживайте шапку карточки и перетащите';
}
