import { dayKey } from '@/foundation/language/days';
import { round } from '@/foundation/language/round';

import { addAthlete } from '../account/diaries';
import { addInvite } from '../account/invites';
import { putSizes } from '../body/sizes';
import { addReport } from './bodyReports';
import { train } from './demoWorkouts';
import { daysAgo, mondayMorning, type PastDatabase } from './past';
import { answerQuestionnaire, addCoachMember, type RegisterPerson, type Person } from './people';

const MONTH = 30.4;
const REPORTS = 35;

/** A wave over the years: heavier in winter, and every spring a little leaner than the last. */
const season = (ago: number) => Math.cos(((ago + 30) / 365) * 2 * Math.PI);
/** Three years, a report each month; every sixth comes from a machine that measures no segments. */
function report(past: PastDatabase, { profileId }: Person) {
  for (let index = 0; index < REPORTS; index += 1) {
    const ago = Math.round((REPORTS - 1 - index) * MONTH) + 4;
    const lost = index / REPORTS;
    const fat = 33 - 9 * lost + 1.2 * season(ago);
    const measured = {
      ago,
      weight_kg: round(69.5 - 6 * lost + 0.9 * season(ago), 1),
      skeletal_muscle_mass_kg: round(24.1 + 2.4 * lost - 0.3 * season(ago), 1),
      body_fat_percent: round(fat, 1),
      visceral_fat_level: index === 2 ? 10 : Math.round(4 + (fat - 24) / 2),
    };
    addReport(past, profileId, measured, { height_cm: 168, usualFat: 23 }, index % 6 !== 4);
  }
}

/** Two years: a weight each week, the tape each month, every third time in her coach's hands. */
function tape(past: PastDatabase, { profileId }: Person) {
  for (let weeksAgo = 104; weeksAgo >= 0; weeksAgo -= 1) {
    const at = mondayMorning(past, weeksAgo);
    const now = at.toISOString();
    const late = weeksAgo / 104;
    const wave = season(weeksAgo * 7);
    const weight_kg = round(63.6 + 4 * late + 0.9 * wave + 0.3 * Math.sin(weeksAgo * 2.4), 1);
    const byCoach = weeksAgo % 12 === 8;
    putSizes(past, profileId, dayKey(at), { weight_kg }, byCoach, now);
    if (weeksAgo % 4) continue;
    const sides = (point: string, cm: number, more: number) => [
      { point, side: 'left', cm: round(cm, 1) },
      { point, side: 'right', cm: round(cm + more, 1) },
    ];
    const girths = [
      { point: 'chest', side: 'none', cm: round(88 + 2 * late, 1) },
      { point: 'waist', side: 'none', cm: round(69 + 6 * late + wave, 1) },
      { point: 'hips', side: 'none', cm: round(96 + 3 * late + 0.5 * wave, 1) },
      ...sides('thigh', 55 + 1.5 * late, 0.6),
      ...sides('calf', 35.5, 0.2),
      ...sides('arm', 27.5 - late, 0.5),
      ...sides('forearm', 23.5, 0.3),
    ];
    putSizes(past, profileId, dayKey(at), { girths }, byCoach, now);
  }
}

export const registerMarina = (join: RegisterPerson) =>
  join('marina@demo.local', 'Марина Орлова', 1100, 0.7);

/**
 * Marina coaches `athletes` and has made two more diaries: one waits for its athlete, the other is
 * archived.
 */
export function addAthletesToMarina(past: PastDatabase, marina: Person, athletes: Person[]) {
  past.travelTo(daysAgo(past, 63));
  for (const athlete of athletes) addCoachMember(past, athlete, marina.userId);
  const denis = addAthlete(past, marina.userId, 'Денис');
  const oleg = addAthlete(past, marina.userId, 'Олег');
  train(past, { ...marina, profileId: oleg }, ['mass-machines-first'], [58, 54, 51]);
  past.run(
    `UPDATE members SET role = 'viewer', archived_at = ? WHERE profile_id = ?`,
    daysAgo(past, 21).toISOString(),
    oleg,
  );
  past.travelTo(past.present);
  addInvite(past, denis, 'self', 30, 'DENS2222');
}

export function fillMarina(past: PastDatabase, marina: Person) {
  past.travelTo(daysAgo(past, 1100));
  answerQuestionnaire(past, marina, 'female', 2, { main_goal: 'strength', experience: 'advanced' });
  past.run('UPDATE profiles SET default_height_cm = 168 WHERE id = ?', marina.profileId);
  train(past, marina, ['strength-5x5', 'strength-deadlift-press'], [28, 24, 21, 17, 14, 10, 7, 3]);
  report(past, marina);
  tape(past, marina);
}
