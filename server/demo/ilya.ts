import { dayKey, daysSinceMonday } from '@/foundation/language/days';

import {
  storeTrainingPreferences,
  trainingPreferencesOf,
  withWeekGoal,
} from '../account/trainingPreferences';
import { bySlug } from '../training/catalogue';
import { workoutIdsWithRecords } from '../training/maxima';
import { addMaximum } from '../training/oneRms';
import type { StoredWorkout } from '../training/storedWorkout';
import { addPulse } from './demoPulse';
import { addPlan, train } from './demoWorkouts';
import { measureIlya } from './ilyaBody';
import { addExercisePrefs, addTemplates, shareTemplate } from './ilyaTemplates';
import { daysAgo, mondayMorning, type PastDatabase } from './past';
import { answerQuestionnaire, type RegisterPerson, addCoachNote, type Person } from './people';

/** Weeks before this one in which fewer than three workouts were done; the streak breaks four weeks ago. */
const FEWER: Record<number, number> = { 7: 2, 4: 1 };
/** Weeks ago and weekdays of his cardio: Saturdays, and mornings of days with a workout in the evening. */
const CARDIO = [
  [8, 5],
  [5, 2],
  [3, 5],
  [2, 5],
  [1, 2],
] as const;

/** Ten weeks of Mondays, Wednesdays and Fridays up to yesterday. */
function trainTenWeeks(past: PastDatabase, person: Person): StoredWorkout[] {
  const today = daysSinceMonday(past.present);
  const evenings: number[] = [];
  for (let weeksAgo = 10; weeksAgo >= 0; weeksAgo -= 1) {
    for (const weekday of [0, 2, 4].slice(0, FEWER[weeksAgo] ?? 3)) {
      evenings.push(today + 7 * weeksAgo - weekday);
    }
  }
  const done = train(
    past,
    person,
    ['mass-upper', 'mass-lower'],
    evenings.filter(ago => ago > 0),
  );
  const mornings = CARDIO.map(([weeksAgo, weekday]) => today + 7 * weeksAgo - weekday);
  return [...train(past, person, ['cardio-intervals-home', 'cardio-core'], mornings, 7), ...done];
}

/** The coach has not seen two workouts yet, the newest with a record and the newest without one. */
function view(past: PastDatabase, { profileId }: Person, done: StoredWorkout[], coachId: string) {
  const records = workoutIdsWithRecords(past, profileId, done);
  const unseen = [true, false].map(
    record => done.findLast(({ id }) => records.has(id) === record)?.id,
  );
  for (const { id } of done) {
    if (!unseen.includes(id)) past.run('INSERT INTO viewed VALUES (?, ?)', id, coachId);
  }
}

function plan(past: PastDatabase, person: Person, coachId: string, done: StoredWorkout[]) {
  const yesterday = dayKey(daysAgo(past, 1));
  if (dayKey(new Date(done.at(-1)?.moment ?? 0)) !== yesterday) {
    addPlan(past, person, 'home-bodyweight', yesterday);
  }
  addPlan(past, person, 'mass-upper', dayKey(past.present), {
    assigned_by_user_id: coachId,
    coach_note: 'Держи паузу внизу жима. Если плечо беспокоит, замени жим на гантели.',
  });
  addPlan(past, person, 'fullbody10-1', dayKey(daysAgo(past, -2)));
  addPlan(past, person, 'cardio-core', null);
}

/** Two workouts a week at first, three since six weeks ago. */
function setGoals(past: PastDatabase, person: Person) {
  const { profileId } = person;
  answerQuestionnaire(past, person, 'male', 2, { goals: ['fitness'], training_days: [1, 3, 5] });
  const kept = trainingPreferencesOf(past, profileId);
  const monday = dayKey(mondayMorning(past, 6));
  storeTrainingPreferences(past, profileId, withWeekGoal(kept, 3, monday));
  past.run(
    `UPDATE profiles SET default_height_cm = 182, active_program = 'fullbody10' WHERE id = ?`,
    profileId,
  );
}

export const registerIlya = (join: RegisterPerson) =>
  join('ilya@demo.local', 'Илья Соколов', 80, 1);

/** Fills the diary of the athlete who has everything; gives the token of his live share link. */
export function fillIlya(past: PastDatabase, person: Person, coachId: string): string {
  const done = trainTenWeeks(past, person);
  past.travelTo(daysAgo(past, 35));
  const deadlift = bySlug.get('deadlift')?.id ?? '';
  addMaximum(past, person.profileId, deadlift, 130, past.now().toISOString());
  past.travelTo(past.present);
  setGoals(past, person);
  addExercisePrefs(past, person);
  measureIlya(past, person);
  plan(past, person, coachId, done);
  view(past, person, done, coachId);
  for (const workout of done.slice(-2)) addPulse(past, workout);
  past.run(
    'UPDATE workouts SET coach_note = ? WHERE id = ?',
    'Хорошая работа, техника ровная. Продолжай в том же темпе.',
    done.at(-1)?.id,
  );
  const note = 'Бережёт правое плечо. К лету хочет весить 78 кг.';
  addCoachNote(past, person.profileId, coachId, note);
  return shareTemplate(past, person, addTemplates(past, person, coachId));
}
