import type { WorkoutListItem } from '@/records/workoutRecords';

const HOUR = 3_600_000;

/** The time at which the history is read. */
export const NOW = new Date(2026, 0, 15, 20);

/** A finished workout of a list with one for every other day; 0 is the newest. */
export function sampleHistoryRow(index: number): WorkoutListItem {
  const start = NOW.getTime() - (index + 1) * 48 * HOUR;
  const end = new Date(start + HOUR).toISOString();
  return {
    id: `5b1f0c7e-3f5e-4a52-9c11-${String(index).padStart(12, '0')}`,
    profile_id: '9d3c2b1a-1111-4222-8333-444455556666',
    source_template_id: null,
    source_template_known: true,
    title: null,
    computed_title: 'Грудь и трицепс',
    status: 'done',
    scheduled_on: null,
    started_at: new Date(start).toISOString(),
    finished_at: end,
    assigned_by_user_id: null,
    updated_at: end,
    version: 7,
    exercise_count: 6,
    completed_sets: 24,
    volume_kg: 5200 + index,
    cardio_duration_s: 0,
    cardio_distance_m: 0,
    lead: {
      coach: false,
      active: false,
      last_at: end,
      user_id: '7a6b5c4d-1111-4222-8333-444455556666',
    },
  };
}
