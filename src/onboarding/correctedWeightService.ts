import { apiClient } from '@/api/client';
import type { ManualMeasurement } from '@/records/accountRecords';

/**
 * The diary shows the first of two weights of one day. So a weight that was mistyped here is
 * deleted before the corrected one is sent; reports of the analyser stay.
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
