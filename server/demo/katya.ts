import { addRunning, train } from './demoWorkouts';
import type { PastDatabase } from './past';
import { answerQuestionnaire, type RegisterPerson, markViewed, type Person } from './people';

export const registerKatya = (join: RegisterPerson) =>
  join('katya@demo.local', 'Катя Белова', 80, 0.5);

/** An athlete who came back after eight days and trains right now. */
export function fillKatya(past: PastDatabase, katya: Person, coachId: string) {
  answerQuestionnaire(past, katya, 'female', 2);
  train(past, katya, ['mass-lower', 'mass-upper'], [22, 19, 15, 12, 8]);
  markViewed(past, katya.profileId, coachId);
  past.travelTo(past.present);
  addRunning(past, katya, 'mass-lower', 20);
}
