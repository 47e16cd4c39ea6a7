/** Hint keys that hold the progress of the checklist, so that it follows the account. */
export const FIRST_STEPS_KEYS = {
  started: 'home.first_steps.started',
  hidden: 'home.first_steps.hidden',
  finished: 'home.first_steps.finished',
  progressVisited: 'progress.visited',
  coachAssigned: 'coach.assigned',
  coachViewed: 'coach.viewed_workout',
  roleCoach: 'onboarding.role.coach',
  roleCoached: 'onboarding.role.coached',
} as const;

export interface FirstStepsFacts {
  role: 'coach' | 'coached' | 'self';
  /** Done workouts of the own diary. */
  done: number;
  onboarded: boolean;
  /** A workout is planned for today or later. */
  planAhead: boolean;
  /** Names the days of the next planned workouts. */
  planDays: string | null;
  coachName: string | null;
  /** Somebody who wants to train with a coach but is not connected to one. */
  lacksCoach?: boolean;
  /** Names the next workout planned by somebody else. */
  coachPlan: string | null;
  athletes: number;
  shown: (key: string) => boolean;
}

type FirstStepTarget =
  | 'progress'
  | 'plan'
  | 'start'
  | 'week'
  | 'onboarding'
  | 'athletes'
  | 'assign'
  | 'athlete'
  | 'coach';

export interface FirstStep {
  title: string;
  sub: string;
  /** "cur" is the one to take next. */
  state: 'done' | 'cur' | 'todo';
  target: FirstStepTarget;
}

export type FirstStepsView =
  | { kind: 'finished' }
  | { kind: 'card'; steps: FirstStep[]; count: number }
  | null;

const stateOf = (isDone: boolean, isCurrent: boolean): FirstStep['state'] => {
  if (isDone) return 'done';
  return isCurrent ? 'cur' : 'todo';
};

export function firstSteps(facts: FirstStepsFacts): FirstStep[] {
  if (facts.role === 'coach') return coachSteps(facts);
  const start = facts.role === 'coached' ? coachedSteps(facts) : ownSteps(facts);
  return [...start, progressStep(facts)];
}

function coachSteps({ athletes, shown }: FirstStepsFacts): FirstStep[] {
  const hasAthlete = athletes > 0;
  const hasAssigned = hasAthlete && shown(FIRST_STEPS_KEYS.coachAssigned);
  const hasViewed = hasAssigned && shown(FIRST_STEPS_KEYS.coachViewed);
  return [
    {
      title: 'Добавить спортсмена',
      sub: 'Пригласите по коду или создайте профиль',
      state: stateOf(hasAthlete, true),
      target: 'athletes',
    },
    {
      title: 'Назначить тренировку',
      sub: 'На экране спортсмена нажмите «Назначить»',
      state: stateOf(hasAssigned, hasAthlete),
      target: 'assign',
    },
    {
      title: 'Посмотреть результат',
      sub: 'После первой тренировки спортсмена',
      state: stateOf(hasViewed, hasAssigned),
      target: 'athlete',
    },
  ];
}

function coachedSteps(facts: FirstStepsFacts): FirstStep[] {
  const { done, coachPlan, lacksCoach } = facts;
  const hasTrained = done > 0;
  return [
    coachStep(facts),
    {
      title: 'Провести тренировку от тренера',
      sub: hasTrained ? 'Сделано' : coachPlan || 'Плана пока нет — можно записать свою',
      state: stateOf(hasTrained, !lacksCoach),
      target: coachPlan ? 'plan' : 'start',
    },
  ];
}

function coachStep({ coachName, lacksCoach }: FirstStepsFacts): FirstStep {
  if (lacksCoach) {
    return { title: 'Мой тренер', sub: 'Не подключён', state: 'cur', target: 'coach' };
  }
  const sub = coachName ? `${coachName} видит дневник` : 'Видит дневник и назначает тренировки';
  return { title: 'Тренер подключён', sub, state: 'done', target: 'plan' };
}

function ownSteps(facts: FirstStepsFacts): FirstStep[] {
  const hasTrained = facts.done > 0;
  const hasPlan = facts.planAhead || hasTrained;
  return [
    weekStep(facts, hasPlan),
    {
      title: 'Провести первую тренировку',
      sub: hasTrained ? 'Сделано' : 'Откройте тренировку и нажмите «Начать»',
      state: stateOf(hasTrained, hasPlan),
      target: 'start',
    },
  ];
}

function weekStep({ onboarded, planDays }: FirstStepsFacts, hasPlan: boolean): FirstStep {
  const state = stateOf(hasPlan, true);
  if (!onboarded) {
    const sub = 'Цель, инвентарь и расписание';
    return { title: 'Настроить под себя', sub, state, target: 'onboarding' };
  }
  if (!hasPlan) {
    const sub = 'Ещё не в календаре';
    return { title: 'Сохранить первую неделю', sub, state, target: 'week' };
  }
  return { title: 'Первая неделя в календаре', sub: planDays || 'Сделано', state, target: 'plan' };
}

function progressStep({ done, shown }: FirstStepsFacts): FirstStep {
  const hasTrained = done > 0;
  return {
    title: 'Заглянуть в «Прогресс»',
    sub: 'История тренировок и рекорды',
    state: stateOf(hasTrained && shown(FIRST_STEPS_KEYS.progressVisited), hasTrained),
    target: 'progress',
  };
}

/** `force` keeps the finished view on the screen that has just marked it as seen. */
export function firstStepsView(facts: FirstStepsFacts, force = false): FirstStepsView {
  const { shown } = facts;
  if (shown(FIRST_STEPS_KEYS.hidden)) return null;
  const steps = firstSteps(facts);
  const count = steps.filter(({ state }) => state === 'done').length;
  // Somebody who has done something before needs no checklist, unless the questionnaire offered it.
  if (!shown(FIRST_STEPS_KEYS.started) && count > 0) return null;
  if (count < steps.length) return { kind: 'card', steps, count };
  return force || !shown(FIRST_STEPS_KEYS.finished) ? { kind: 'finished' } : null;
}
