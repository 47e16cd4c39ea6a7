import { View } from 'react-native';

import { NBSP, plural } from '@/foundation/language/russian';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import { isWarmup, workingSetCount } from '@/training-data/workout/localWorkout';
import { supersetLetter } from '@/training-data/workout/supersets';
import { JoinPicker } from '@/workout-ui/sheets/JoinPicker';
import { DragHint, MoveRows, RemoveExercise } from '@/workout-ui/sheets/MenuParts';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';
import { SheetHead } from '@/workout-ui/sheets/SheetHead';
import { SwapBody } from '@/workout-ui/sheets/SwapBody';
import type { MovePlace, SwapModel } from '@/workout-ui/sheets/swapModel';
import { SwapHead } from '@/workout-ui/sheets/SwapSheet';
import { useSheetPage } from '@/workout-ui/sheets/useSheetPage';
import { WeightStepBody } from '@/workout-ui/sheets/WeightStepBody';
import { stepRowText } from '@/workout-ui/sheets/weightStepTexts';

interface ExerciseMenuSheetProps {
  /** Null closes the sheet. */
  exercise: LocalWorkoutExercise | null;
  workout: LocalWorkout;
  catalog: ReadonlyMap<string, CatalogExercise>;
  /** The place in the alphabet of the letter that a new superset would get. */
  nextLetterIndex: number;
  /** Entries that may join this one. */
  candidates: LocalWorkoutExercise[];
  place?: MovePlace | null;
  swap?: SwapModel | null;
  weightStep?: { kg: number | null; onSave: (kg: number | null) => void } | null;
  dragHint?: string | null;
  onJoin: (entryId: string) => void;
  onMove?: (delta: -1 | 1) => void;
  onReplace?: (exerciseId: string) => void;
  onSearch?: () => void;
  onRemove: () => void;
  onClose: () => void;
}

/** The actions on one exercise of a workout. */
export function ExerciseMenuSheet(props: ExerciseMenuSheetProps) {
  const { exercise, onClose } = props;
  const { content, opening } = useLastContent(exercise && props, exercise?.id ?? null);
  return (
    <Sheet visible={exercise !== null} label="Действия с упражнением" onClose={onClose}>
      {content?.exercise && <Menu key={opening} {...content} entry={content.exercise} />}
    </Sheet>
  );
}

type Page = 'menu' | 'swap' | 'step' | 'join' | 'remove';

function Menu({ entry, ...props }: ExerciseMenuSheetProps & { entry: LocalWorkoutExercise }) {
  const { workout, catalog, candidates, swap, weightStep, onClose } = props;
  const [page, turnTo] = useSheetPage<Page>('menu');
  const name = catalog.get(entry.exercise_id)?.name ?? 'Упражнение';

  if (page === 'remove') {
    return (
      <RemoveExercise
        name={name}
        logged={entry.sets.some(set => set.completed_at)}
        onCancel={() => turnTo('menu')}
        onConfirm={() => {
          props.onRemove();
          onClose();
        }}
      />
    );
  }
  if (page === 'step' && weightStep) {
    return (
      <>
        <SheetHead title="Шаг веса" sub={name} />
        <WeightStepBody
          stepKg={weightStep.kg}
          onPick={kg => {
            weightStep.onSave(kg);
            onClose();
          }}
        />
      </>
    );
  }
  if (page === 'swap' && swap) {
    return (
      <>
        <SwapHead sub={swap.sub} onClose={onClose} />
        <SwapBody
          model={swap}
          onPick={exerciseId => {
            props.onReplace?.(exerciseId);
            onClose();
          }}
          onSearch={() => {
            onClose();
            props.onSearch?.();
          }}
        />
      </>
    );
  }

  const done = entry.sets.filter(set => set.completed_at && !isWarmup(set)).length;
  const all = workingSetCount(entry);
  const word = plural(all, 'подхода', 'подходов', 'подходов');
  const progress = `${[done, 'из', all].join(NBSP)} ${word}`;
  const letter = supersetLetter(props.nextLetterIndex);
  return (
    <>
      <SheetHead title={name} sub={progress} />
      {page === 'join' ? (
        <JoinPicker
          candidates={candidates}
          catalog={catalog}
          {...neighbour(workout, entry, candidates)}
          tags={`${letter}1${NBSP}/${NBSP}${letter}2`}
          action="Объединить"
          onPick={entryId => {
            props.onJoin(entryId);
            onClose();
          }}
        />
      ) : (
        <Actions {...props} onPage={turnTo} />
      )}
    </>
  );
}

interface ActionsProps extends Omit<ExerciseMenuSheetProps, 'exercise'> {
  onPage: (page: Page) => void;
}

function Actions(props: ActionsProps) {
  const { candidates, place = null, swap, weightStep, onPage } = props;
  const units = useUnits();
  return (
    <>
      <View>
        {swap && props.onReplace && (
          <MenuRow
            icon="replace"
            label="Заменить упражнение"
            note={'Другой снаряд на\u00A0ту\u00A0же мышцу'}
            onPress={() => onPage('swap')}
          />
        )}
        <MoveRows place={place} what="упражнение" onMove={props.onMove} />
        {weightStep && (
          <MenuRow
            icon="step"
            label={`Шаг веса · ${stepRowText(weightStep.kg, units)}`}
            note={`На столько меняют вес −${NBSP}и +`}
            onPress={() => onPage('step')}
          />
        )}
        {candidates.length > 0 && (
          <MenuRow
            icon="join"
            label="Объединить в суперсет"
            note="Подходы чередуются без отдыха, отдых после круга"
            onPress={() => onPage('join')}
          />
        )}
        <MenuRow
          icon="remove"
          label="Убрать из тренировки"
          danger
          onPress={() => onPage('remove')}
        />
      </View>
      {place && place.count > 1 && <DragHint text={props.dragHint} />}
    </>
  );
}

/** The likeliest partner stands beside the exercise. */
function neighbour(
  workout: LocalWorkout,
  entry: LocalWorkoutExercise,
  candidates: LocalWorkoutExercise[],
): { nextId: string | null; nextWord?: string } {
  const index = workout.exercises.findIndex(other => other.id === entry.id);
  const candidateAt = (at: number) =>
    candidates.find(candidate => candidate.id === workout.exercises[at]?.id)?.id;
  const after = candidateAt(index + 1);
  if (after) return { nextId: after };
  return { nextId: candidateAt(index - 1) ?? null, nextWord: 'предыдущее' };
}
