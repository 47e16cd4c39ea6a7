import { apiClient } from '@/api/client';
import type { ManualMeasurement } from '@/records/accountRecords';

/**
 * Of two weights on one day the diary shows the first. So what was typed before goes, ahead of the
 * corrected one; reports of the analyser stay.
 */
export async function removeMistakenWeight(
  token: string,
  { profile_id, measured_on, weight_kg }: ManualMeasurement,
): Promise<void> {
  const { items } = await apiClient.measurements(token, profile_id);
  const mistaken = items.filter(
    other =>
      other.measured_on === measured_on &&
      other.weight_kg !== null &&
      other.weight_kg !== weight_kg &&
      other.skeletal_muscle_mass_kg === null &&
      other.body_fat_percent === null &&
      other.visceral_fat_level === null,
  );
  for (const { id } of mistaken) await apiClient.deleteMeasurement(token, id);
}
