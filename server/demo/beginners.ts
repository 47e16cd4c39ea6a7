import { dayKey, daysSinceMonday } from '@/foundation/language/days';
import { FIRST_STEPS_KEYS } from '@/hints/firstSteps';

import { addPlan, train } from './demoWorkouts';
import { daysAgo, type PastDatabase } from './past';
import { answerQuestionnaire, addCoachMember, type RegisterPerson, markHints } from './people';

const { started, roleCoach, roleCoached, coachAssigned } = FIRST_STEPS_KEYS;

/** A beginner with exactly one workout. */
export function addLena(past: PastDatabase, join: RegisterPerson) {
  const lena = join('lena@demo.local', 'Лена Котова', 4, 0.45);
  answerQuestionnaire(past, lena, 'female', 2, { experience: 'novice', main_goal: 'fat_loss' });
  markHints(past, lena, [started]);
  train(past, lena, ['mass-machines-first'], [2]);
}

/** A beginner who has answered all questions and planned nothing. */
export function addSveta(past: PastDatabase, join: RegisterPerson) {
  const sveta = join('sveta@demo.local', 'Света Чернова', 1);
  const equipment = ['dumbbell', 'bodyweight'];
  // Whatever the weekday, her first week begins today.
  const training_days = [0, 2, 5].map(later => ((daysSinceMonday(past.present) + later) % 7) + 1);
  answerQuestionnaire(past, sveta, 'female', 3, { experience: 'novice', equipment, training_days });
  markHints(past, sveta, [started]);
}

/** A new coach and his one athlete, who has got her first week from him. */
export function addNinaAndAnton(past: PastDatabase, join: RegisterPerson) {
  const anton = join('anton@demo.local', 'Антон Рябов', 3);
  const nina = join('nina@demo.local', 'Нина Власова', 2);
  addCoachMember(past, nina, anton.userId);
  markHints(past, anton, [started, roleCoach, coachAssigned]);
  markHints(past, nina, [started, roleCoached]);
  answerQuestionnaire(past, nina, 'female', 3, { experience: 'beginner' });
  ['mass-machines-first', 'mass-dumbbell-full', 'cardio-core'].forEach((slug, index) => {
    addPlan(past, nina, slug, dayKey(daysAgo(past, -2 * index)), {
      assigned_by_user_id: anton.userId,
      coach_note: index
        ? null
        : 'Первый раз бери веса, с которыми остаётся сил ещё на пару повторов.',
    });
  });
}
