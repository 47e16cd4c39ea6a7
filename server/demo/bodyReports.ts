import { dayKey } from '@/foundation/language/days';
import { round } from '@/foundation/language/round';

import {
  addMeasurement,
  type Metrics,
  PARTS,
  type ReportSegment,
  TISSUES,
} from '../body/measurements';
import { daysAgo, type PastDatabase } from './past';

interface Report {
  ago: number;
  weight_kg: number;
  skeletal_muscle_mass_kg: number;
  body_fat_percent: number;
  visceral_fat_level: number;
}

/** Kilograms of muscle and fat, as a share of the whole body's. */
const SHARES = { right_arm: 0.1, left_arm: 0.098, trunk: 0.76, right_leg: 0.27, left_leg: 0.268 };
/** `excess`: how much fat there is against the norm. */
function segmentsOf(muscle: number, fat: number, excess: number): ReportSegment[] {
  return TISSUES.flatMap(segment_type =>
    PARTS.map(body_part => {
      const share = SHARES[body_part];
      const isMuscle = segment_type === 'muscle';
      const kg = (isMuscle ? muscle : fat * 0.65) * share;
      const percent = isMuscle
        ? Math.min(108, Math.round(92 + 280 * share ** 2))
        : Math.round(100 * excess * (body_part === 'trunk' ? 1.12 : 1));
      const status = isMuscle
        ? percent < 95
          ? 'low'
          : 'normal'
        : percent > 120
          ? 'high'
          : 'normal';
      return {
        body_part,
        segment_type,
        value_kg: round(kg, 2),
        percent_of_norm: percent,
        status,
      };
    }),
  );
}

/** Stores what an analyser prints. `usualFat`: the percentage of fat that counts as the norm. */
export function addReport(
  past: PastDatabase,
  profileId: string,
  { ago, ...measured }: Report,
  body: { height_cm: number; usualFat: number },
  hasSegments = true,
) {
  const on = daysAgo(past, ago, 8, 0);
  const fat = (measured.weight_kg * measured.body_fat_percent) / 100;
  const metrics: Metrics = {
    ...measured,
    body_fat_mass_kg: round(fat, 1),
    fat_free_mass_kg: round(measured.weight_kg - fat, 1),
    total_body_water_l: round((measured.weight_kg - fat) * 0.732, 1),
    bmi: round(measured.weight_kg / (body.height_cm / 100) ** 2, 1),
    bmr_kcal: Math.round(370 + 21.6 * (measured.weight_kg - fat)),
  };
  const excess = measured.body_fat_percent / body.usualFat;
  const segments = hasSegments ? segmentsOf(measured.skeletal_muscle_mass_kg, fat, excess) : [];
  past.travelTo(on);
  addMeasurement(past, profileId, dayKey(on), metrics, segments);
}
