import { nextSteps, type NextStepsInput } from '@/active-workout/running/actions/nextSteps';
import type { ExerciseKind, SetRecord } from '@/records/workoutRecords';
import type { LocalWorkoutExercise, RestState } from '@/records/workoutTypes';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { sampleEntry, sampleExercise, sampleWorkout } from '@/training-data/workout/workoutSamples';

const FULL = { actual_weight_kg: 60, actual_reps: 10 };

/** "a:xo" is the exercise а with a done and an open set of 60 × 10; letters of one word are a superset. */
function entries(text: string, values: Partial<SetRecord> = FULL): LocalWorkoutExercise[] {
  return text.split(' ').flatMap((unit, index) =>
    unit.split('+').map(member => {
      const [id = '', sets = ''] = member.split(':');
      const entry = sampleEntry(id, sets, {
        superset_group: unit.includes('+') ? index + 1 : null,
      });
      return { ...entry, sets: entry.sets.map(set => ({ ...set, ...values })) };
    }),
  );
}

interface Case extends Partial<NextStepsInput['here']> {
  currentId?: string;
  canEdit?: boolean;
  values?: Partial<SetRecord>;
  kind?: ExerciseKind;
  /** The entry whose set has started a rest. */
  rested?: string;
}

/** What the user reads on the buttons, and what they do. */
function buttons(text: string, more: Case = {}) {
  const { values, kind, rested, currentId, canEdit = true } = more;
  const { chainNext = null, focusedSetId = null } = more;
  const exercises = text ? entries(text, values) : [];
  const workout = sampleWorkout(exercises);
  const rest: RestState | null = rested
    ? { workoutId: 'workout', workoutExerciseId: rested, setId: '', startedAt: 0, extraS: 0 }
    : null;
  const steps = nextSteps({
    workout,
    views: exercises.map(entry =>
      exerciseView(
        entry,
        { ...sampleExercise(entry.exercise_id, kind), name: entry.id },
        null,
        null,
      ),
    ),
    flow: { currentId: currentId ?? exercises[0]?.id ?? null },
    rest,
    restWindow: rest && { lo: 90, hi: 120 },
    here: { chainNext, focusedSetId },
    canEdit,
  });
  const { main, rest: bar, chain, onward } = steps;
  return [
    main.label,
    main.enabled || (main.lacks ?? 'off'),
    bar && [bar.title ?? 'Следующий подход', bar.preview, bar.side.label].join(' | '),
    chain && [chain.member, chain.detail, chain.side.label].join(' | '),
    onward?.spoken ?? null,
  ].map(part => (typeof part === 'string' ? part.replaceAll('\u00A0', ' ') : part));
}

const TO_B = 'Дальше: завершить упражнение и перейти к b';
const SUPERSET_TO_C = 'Дальше: завершить суперсет и перейти к c';
const A2 = { exerciseId: 'b', setId: 'b1' };

describe('what comes next', () => {
  test.each<[string, string, Case, ReturnType<typeof buttons>]>([
    ['an empty workout', '', {}, ['Добавить упражнение', true, null, null, null]],
    ['an open set', 'a:xo b:o', {}, ['Записать подход 2 · 60 × 10', true, null, null, TO_B]],
    ['a warm-up', 'a:wo', {}, ['Записать разминку · 60 × 10', true, null, null, null]],
    ['the exercise is done', 'a:x b:o', {}, ['Дальше: b', true, null, null, null]],
    ['all is done', 'a:x b:x', {}, ['Завершить тренировку', true, null, null, null]],
    [
      'no weight yet',
      'a:o',
      { values: { actual_reps: 10 } },
      ['Впишите вес', true, null, null, null],
    ],
    [
      'no repetitions yet',
      'a:o',
      { values: { actual_weight_kg: 60 } },
      ['Записать подход 1 · 60 × —', 'Введите вес и повторы', null, null, null],
    ],
    [
      'no repetitions yet, and no weight to type',
      'a:o',
      { values: {}, kind: 'bodyweight_reps' },
      ['Записать подход 1', 'Введите повторы', null, null, null],
    ],
    [
      'no time yet',
      'a:o',
      { values: {}, kind: 'time' },
      ['Записать подход 1', 'Введите время', null, null, null],
    ],
    [
      'a diary that may only be read',
      'a:o b:o',
      { values: { actual_reps: 10 }, canEdit: false },
      ['Записать подход 1 · — × 10', 'off', null, null, null],
    ],
    [
      'a rest between two sets',
      'a:xo b:o',
      { rested: 'a' },
      ['Записать подход 2 · 60 × 10', true, 'Следующий подход | 60 × 10 | Дальше', null, TO_B],
    ],
    [
      'a rest after the last set of an exercise',
      'a:x b:o',
      { rested: 'a' },
      ['Дальше: b', true, 'Ещё подход | 60 × 10 | Дальше', null, null],
    ],
    [
      'a rest of another exercise than the chosen one',
      'a:x b:o',
      { rested: 'a', currentId: 'b' },
      ['Записать подход 1 · 60 × 10', true, 'Ещё подход | 60 × 10 · a | Дальше', null, TO_B],
    ],
    [
      'a rest after the last set of all',
      'a:x',
      { rested: 'a' },
      ['Завершить тренировку', true, 'Ещё подход | Все подходы сделаны | Завершить', null, null],
    ],
    [
      'a rest whose exercise has gone',
      'a:o',
      { rested: 'gone' },
      ['Записать подход 1 · 60 × 10', true, null, null, null],
    ],
    [
      'inside a round',
      'a:xo+b:oo c:o',
      { chainNext: A2, currentId: 'b' },
      [
        'Записать А2 · 60 × 10',
        true,
        null,
        'А2 | 60 × 10 · без отдыха · b | Дальше',
        SUPERSET_TO_C,
      ],
    ],
    [
      'inside a round, already there',
      'a:xo+b:oo c:o',
      { chainNext: A2, currentId: 'b', focusedSetId: 'b1' },
      ['Записать А2 · 60 × 10', true, null, null, SUPERSET_TO_C],
    ],
    [
      'a rest after a round',
      'a:xo+b:xo c:o',
      { rested: 'b' },
      ['Записать А1 · 60 × 10', true, 'Круг 2 · А1 | 60 × 10 | Дальше', null, SUPERSET_TO_C],
    ],
    [
      'a rest after the last round',
      'a:x+b:x',
      { rested: 'b' },
      ['Завершить тренировку', true, 'Ещё круг | Все подходы сделаны | Завершить', null, null],
    ],
    [
      'a rest after the last round, with another exercise to come',
      'a:x+b:x c:o',
      { rested: 'b' },
      ['Дальше: c', true, 'Ещё круг |  | Дальше', null, null],
    ],
  ])('%s', (_, text, more, expected) => {
    expect(buttons(text, more)).toEqual(expected);
  });
});
