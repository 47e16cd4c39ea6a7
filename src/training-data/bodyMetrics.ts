import type { MetricKey } from '@/records/accountRecords';

/** What a body report says of the whole body. */
export const BODY_METRICS = [
  'weight_kg',
  'skeletal_muscle_mass_kg',
  'body_fat_percent',
  'body_fat_mass_kg',
  'total_body_water_l',
  'protein_kg',
  'body_mineral_kg',
  'bmi',
  'fat_free_mass_kg',
  'visceral_fat_level',
  'bmr_kcal',
  'daily_calories_kcal',
] as const satisfies readonly MetricKey[];
