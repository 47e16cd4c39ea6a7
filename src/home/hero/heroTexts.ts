import {
  exercisesWord,
  NBSP,
  plural,
  setsWord,
  typo,
  withUnit,
} from '@/foundation/language/russian';
import { formatVolume } from '@/foundation/language/units';
import type { CatalogExercise, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import type { RecoverySummary } from '@/training-data/readiness';
import { formatClock } from '@/training-data/trainingMath';
import type { WorkoutGlance } from '@/training-data/weekGlance';
import { workingSetCount } from '@/training-data/workout/localWorkout';
import { workoutTotals } from '@/training-data/workout/workoutTotals';

/** All areas of the body that the recovery tells apart. */
const AREAS = 6;

export type FirstWorkoutVariant = 'self' | 'coach' | 'coached';

interface FirstTexts {
  title: string;
  button: string;
  tips: readonly string[];
}

const FIRST_TEXTS: Readonly<Record<FirstWorkoutVariant, FirstTexts>> = {
  self: {
    title: 'Первая тренировка',
    button: 'Начать первую тренировку',
    tips: [
      'Выберите готовый набор или найдите упражнения через поиск.',
      'Введите вес и повторы. Отметьте подход галочкой.',
      'Таймер отдыха можно включить вверху экрана.',
    ].map(typo),
  },
  coach: {
    title: 'Свой дневник',
    button: 'Начать свою тренировку',
    tips: [
      'Записывайте свои тренировки в этом дневнике.',
      'Дневники подопечных — во вкладке «Спортсмены».',
    ].map(typo),
  },
  coached: {
    title: 'Плана от тренера пока нет',
    button: 'Своя тренировка',
    tips: [
      'План от тренера появится здесь и в календаре.',
      'Тренер увидит и те тренировки, которые вы запишете сами.',
    ].map(typo),
  },
};

const NO_ATHLETES = typo('Пригласите спортсмена, и появится вкладка «Спортсмены».');

/**
 * Nobody is told that there is no plan while the coach has one for another day, or leads a workout,
 * nor of the athletes' section before there is one.
 */
export function firstWorkoutTexts(
  variant: FirstWorkoutVariant,
  coachPlan: string | null,
  coachLeads: boolean,
  hasAthletes = false,
): FirstTexts {
  const texts = FIRST_TEXTS[variant];
  if (variant === 'coach' && !hasAthletes) {
    return { ...texts, tips: [...texts.tips.slice(0, 1), NO_ATHLETES] };
  }
  if (variant !== 'coached' || !(coachPlan || coachLeads)) return texts;
  const [whereItShows = '', ...tips] = texts.tips;
  return {
    ...texts,
    title: coachLeads ? 'Другого плана на\u00A0сегодня нет' : 'На\u00A0сегодня плана нет',
    tips: [coachPlan ? typo(`От тренера: ${coachPlan}.`) : whereItShows, ...tips],
  };
}

export const READ_ONLY_TEXT = typo(
  'Только просмотр: записывать тренировки этого профиля может владелец или тренер.',
);

export const NOT_LOADED = typo(
  'Тренировки не загрузились — восстановление посчитаем, когда будет связь',
);

export const freshMusclesText = ({ fresh }: Pick<RecoverySummary, 'fresh'>): string =>
  fresh.length === AREAS ? 'все мышцы' : fresh.join(', ');

export function elapsedText(startedAt: string | null, now: number): string {
  return startedAt ? formatClock((now - Date.parse(startedAt)) / 1000) : '—';
}

/** Title, sets done and weight lifted so far of the running workout. */
export function runningMeta(
  workout: LocalWorkout,
  catalogById: ReadonlyMap<string, CatalogExercise>,
): string {
  const { sets, volume } = workoutTotals(workout, catalogById);
  const planned = workout.exercises.reduce((sum, entry) => sum + workingSetCount(entry), 0);
  const word = plural(planned, 'подхода', 'подходов', 'подходов');
  return [
    workout.title,
    planned > 0 && `${sets}${NBSP}из${NBSP}${withUnit(planned, word)}`,
    volume > 0 && formatVolume(volume),
  ]
    .filter(Boolean)
    .join(' · ');
}

export function planFacts(plan: WorkoutListItem, seen?: WorkoutGlance): string[] {
  const exercises = plan.exercise_count ?? 0;
  const sets = seen?.sets ?? 0;
  const facts = [
    exercises > 0 && exercisesWord(exercises),
    sets > 0 && withUnit(sets, setsWord(sets)),
  ];
  return facts.filter(fact => fact !== false);
}
