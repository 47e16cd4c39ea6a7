import { dayKey } from '@/foundation/language/days';
import { round } from '@/foundation/language/round';

import { putSizes } from '../body/sizes';
import { addReport } from './bodyReports';
import { mondayMorning, type PastDatabase } from './past';
import type { Person } from './people';

const REPORT_DAYS = [63, 42, 21, 2];

/** He loses a kilogram a month and keeps his muscles. */
const weightOf = (weeksAgo: number) => round(80.1 + 0.23 * weeksAgo, 1);

/** Weights of every Monday, girths of every second one; the coach took the last. */
function tape(past: PastDatabase, { profileId }: Person) {
  for (let weeksAgo = 10; weeksAgo >= 0; weeksAgo -= 1) {
    const at = mondayMorning(past, weeksAgo);
    const now = at.toISOString();
    const weight_kg = round(weightOf(weeksAgo) + 0.3 * Math.sin(weeksAgo * 2.4), 1);
    putSizes(past, profileId, dayKey(at), { weight_kg }, false, now);
    if (weeksAgo % 2 === 0) {
      const girths = [
        { point: 'waist', side: 'none', cm: 85 + 0.3 * weeksAgo },
        { point: 'hips', side: 'none', cm: 99 + 0.1 * weeksAgo },
        { point: 'thigh', side: 'right', cm: 59 },
        { point: 'arm', side: 'right', cm: 36.5 - 0.05 * weeksAgo },
      ];
      putSizes(past, profileId, dayKey(at), { girths }, weeksAgo === 0, now);
    }
  }
}

export function measureIlya(past: PastDatabase, person: Person) {
  for (const ago of REPORT_DAYS) {
    const weeksAgo = Math.floor(ago / 7);
    const measured = {
      ago,
      weight_kg: weightOf(weeksAgo),
      skeletal_muscle_mass_kg: round(36.9 - 0.04 * weeksAgo, 1),
      body_fat_percent: round(18.8 + 0.22 * weeksAgo, 1),
      visceral_fat_level: ago > 30 ? 8 : 7,
    };
    addReport(past, person.profileId, measured, { height_cm: 182, usualFat: 15 }, ago > 2);
  }
  past.travelTo(past.present);
  tape(past, person);
}
