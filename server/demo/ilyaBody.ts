import { dayKey, startOfWeek } from '@/foundation/language/days';

import { putSizes } from '../body/sizes';
import { addReport } from './bodyReports';
import type { PastDatabase } from './past';
import type { Person } from './people';

const REPORTS = [
  {
    ago: 70,
    weight_kg: 82.4,
    skeletal_muscle_mass_kg: 36,
    body_fat_percent: 21.5,
    visceral_fat_level: 8,
  },
  {
    ago: 35,
    weight_kg: 81.2,
    skeletal_muscle_mass_kg: 36.4,
    body_fat_percent: 20.1,
    visceral_fat_level: 8,
  },
  {
    ago: 7,
    weight_kg: 80.3,
    skeletal_muscle_mass_kg: 36.8,
    body_fat_percent: 19,
    visceral_fat_level: 7,
  },
  {
    ago: 2,
    weight_kg: 80.1,
    skeletal_muscle_mass_kg: 36.9,
    body_fat_percent: 18.8,
    visceral_fat_level: 7,
  },
];

/** Weights of every Monday, girths of every second one; the coach took the last. */
function tape(past: PastDatabase, { profileId }: Person) {
  for (let weeksAgo = 10; weeksAgo >= 0; weeksAgo -= 1) {
    const at = startOfWeek(past.present);
    at.setDate(at.getDate() - 7 * weeksAgo);
    at.setHours(7, 40);
    const now = at.toISOString();
    const weight = Math.round((80.1 + 0.23 * weeksAgo) * 10) / 10;
    putSizes(past, profileId, dayKey(at), { weight_kg: weight }, false, now);
    if (weeksAgo % 2 === 0) {
      const girths = [
        { point: 'waist', side: 'none', cm: 84 + 0.5 * weeksAgo },
        { point: 'hips', side: 'none', cm: 99 + 0.2 * weeksAgo },
        { point: 'thigh', side: 'right', cm: 59 - 0.1 * weeksAgo },
        { point: 'arm', side: 'right', cm: 38 - 0.1 * weeksAgo },
      ];
      putSizes(past, profileId, dayKey(at), { girths }, weeksAgo === 0, now);
    }
  }
}

export function measureIlya(past: PastDatabase, person: Person) {
  for (const report of REPORTS) {
    const body = { height_cm: 182, usualFat: 15 };
    addReport(past, person.profileId, report, body, report.ago !== 2);
  }
  past.travelTo(past.present);
  tape(past, person);
}
