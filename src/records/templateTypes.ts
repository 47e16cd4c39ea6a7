import type { CatalogExercise, ExperienceLevel, IntensityLevel } from '@/records/workoutRecords';

/** A template as the server sends it; any field may be absent. */
export interface TemplateRecord {
  id: string;
  slug?: string | null;
  name: string;
  focus?: string | null;
  note?: string | null;
  goal?: string | null;
  split?: string | null;
  level?: string | null;
  is_system?: boolean;
  is_own?: boolean;
  is_assigned?: boolean;
  assigned_by_user_id?: string | null;
  assigned_by_name?: string | null;
  source_template_id?: string | null;
  program?: TemplateProgram | null;
  exercises?: TemplateExerciseLine[];
}

interface TemplateProgram {
  id: string;
  slug?: string | null;
  name: string;
  /** From 1. */
  position: number;
  note?: string | null;
}

export interface TemplateExerciseLine {
  exercise_id: string;
  exercise_slug?: string | null;
  /** An own exercise, which may be one of another diary than the open one. */
  exercise?: CatalogExercise;
  position?: number;
  superset_group?: number | null;
  intensity_level?: IntensityLevel | null;
  note?: string | null;
  sets?: TemplateSetLine[];
}

export interface TemplateSetLine {
  position?: number;
  target_reps_min?: number | null;
  target_reps_max?: number | null;
  target_weight_kg?: number | null;
  target_weight_max_kg?: number | null;
  target_duration_s?: number | null;
  target_distance_m?: number | null;
}

export type Split = 'full' | 'upper' | 'lower' | 'push' | 'pull' | 'legs' | 'cardio';

export interface ProgramRef {
  id: string;
  name: string;
  position: number;
  note: string | null;
}

/** A collection of exercises to train by ("набор") as the app handles it. */
export interface WorkoutTemplate {
  /** The slug of a system template, else the record's id. */
  id: string;
  name: string;
  focus: string;
  note?: string | null;
  /** Library section: "strength", "mass", "tone", "home", "cardio". */
  goal: string | null;
  program: ProgramRef | null;
  split: Split;
  level: ExperienceLevel;
  /** Absent: a system template. */
  owner?: 'own' | 'assigned';
  assignedByName?: string | null;
  exercises: TemplateItem[];
}

/** One exercise line; an absent field means the default of its intensity. */
export interface TemplateItem {
  /** Catalogue slug, or the exercise id of an own exercise. */
  slug: string;
  intensity: IntensityLevel | null;
  sets?: number;
  reps?: [number, number];
  reps_by_set?: number[];
  /** Target and maximum. */
  weight_kg?: [number, number];
  duration_s?: number;
  distance_m?: number;
  note?: string;
  /** Lines with the same key form a superset. */
  group?: string;
  /** The record's own set lines; they override every computed target. */
  assignedSets?: TemplateSetLine[];
}

/**
 * An own template with all states that its writer may have found or left on the server; null: there
 * was none, or he had deleted it.
 */
export interface WrittenTemplate extends TemplatePayload {
  seen?: readonly (TemplatePayload | null)[];
}

/** Body of PUT /templates/{id}. Payloads are compared as JSON text: keys stay in this order. */
export interface TemplatePayload {
  name: string;
  focus: string | null;
  exercises: {
    exercise_id: string;
    superset_group: number | null;
    intensity_level: IntensityLevel | null;
    note: string | null;
    sets: {
      target_weight_kg?: number | null;
      target_reps_min: number | null;
      target_reps_max: number | null;
      target_duration_s: number | null;
      target_distance_m: number | null;
    }[];
  }[];
}
