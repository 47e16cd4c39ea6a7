import type { EquipmentItem } from '@/records/workoutRecords';
import { equipmentPresets } from '@/training-data/goals/questionnaire';

/** What most people have; offered until somebody says otherwise. */
export const GYM: readonly EquipmentItem[] =
  equipmentPresets.find(preset => preset.id === 'gym')?.items ?? [];
