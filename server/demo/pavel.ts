import { train } from './demoWorkouts';
import type { PastDatabase } from './past';
import { answerQuestionnaire, type RegisterPerson } from './people';

const DONE = 13;

/** An athlete in the second lap of a program, after a week of rest and without any plans. */
export function addPavel(past: PastDatabase, join: RegisterPerson) {
  const pavel = join('pavel@demo.local', 'Павел Зимин', 60, 0.75);
  answerQuestionnaire(past, pavel, 'male', 3, { main_goal: 'strength', training_days: [2, 4, 6] });
  past.run(`UPDATE profiles SET active_program = 'fullbody10' WHERE id = ?`, pavel.profileId);
  const slugs = Array.from({ length: DONE }, (_, index) => `fullbody10-${(index % 10) + 1}`);
  const days = Array.from({ length: DONE }, (_, index) => 8 + 3 * (DONE - 1 - index));
  train(past, pavel, slugs, days);
}
