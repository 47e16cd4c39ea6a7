import { isCardio } from '@/foundation/language/exerciseWords';
import { newId } from '@/foundation/store/newId';
import type { TemplateExerciseLine, TemplateSetLine } from '@/records/templateTypes';
import type { CatalogExercise, SetRecord } from '@/records/workoutRecords';
import { DEFAULT_INTENSITY } from '@/training-data/trainingMath';

import type { Database } from '../base/database';
import { builtInExercises } from '../training/catalogue';
import { type StoredEntry, storeWorkout, type WorkoutContent } from '../training/storedWorkout';
import { systemSet } from '../training/systemSets';

const MINUTE = 60_000;
const LASTS_MIN = 65;

const STARTING: Record<string, number> = {
  back_squat: 110,
  deadlift: 130,
  barbell_bench_press: 85,
  barbell_row: 80,
  overhead_press: 55,
};
const BY_EQUIPMENT: Record<string, number> = {
  barbell: 60,
  smith: 60,
  trap_bar: 110,
  machine: 100,
  cable: 70,
  ez_bar: 50,
  kettlebell: 40,
  dumbbell: 32,
};

const catalogue = new Map(builtInExercises.map(exercise => [exercise.id, exercise]));

export function startingMaximum({ slug, equipment, mechanics }: CatalogExercise): number {
  const known = STARTING[slug ?? ''];
  if (known) return known;
  return (BY_EQUIPMENT[equipment ?? ''] ?? 60) * (mechanics === 'isolation' ? 0.5 : 1);
}

/** A percent more every week, in steps of the plates. */
function weightIn(week: number, exercise: CatalogExercise, line: TemplateExerciseLine): number {
  const level = DEFAULT_INTENSITY[line.intensity_level ?? 'medium'];
  const percent = (level.target_percent_min + level.target_percent_max) / 2;
  const step = exercise.equipment === 'dumbbell' ? 1 : 2.5;
  const kg = (startingMaximum(exercise) * (1 + 0.01 * week) * percent) / 100;
  return Math.max(step, Math.round(kg / step) * step);
}

function setFrom(
  target: TemplateSetLine,
  index: number,
  line: TemplateExerciseLine,
  week: number,
): SetRecord {
  const exercise = catalogue.get(line.exercise_id);
  const level = DEFAULT_INTENSITY[line.intensity_level ?? 'medium'];
  const timed = isCardio(exercise?.kind);
  const kg = exercise?.kind === 'weight_reps' ? weightIn(week, exercise, line) : null;
  const least = timed ? null : (target.target_reps_min ?? level.target_reps_min);
  const most = timed ? null : (target.target_reps_max ?? level.target_reps_max);
  const tires = kg !== null && most !== null;
  return {
    id: newId(),
    position: index + 1,
    set_type: 'working',
    round: line.superset_group == null ? null : index + 1,
    completed_at: null,
    target_weight_kg: kg,
    target_reps_min: least,
    target_reps_max: most,
    target_duration_s: target.target_duration_s ?? null,
    target_distance_m: target.target_distance_m ?? null,
    target_level: null,
    target_rpe: null,
    actual_weight_kg: kg,
    actual_reps: tires ? Math.max(1, most - index) : most,
    actual_duration_s: target.target_duration_s ?? null,
    actual_distance_m: target.target_distance_m ?? null,
    actual_level: null,
  };
}

/** The entries of a ready-made set, loaded as in the given week of the demo. */
function entriesOf(slug: string, week: number): StoredEntry[] {
  return (systemSet(slug)?.exercises ?? []).map((line, position) => {
    const timed = isCardio(catalogue.get(line.exercise_id)?.kind);
    const level = DEFAULT_INTENSITY[line.intensity_level ?? 'medium'];
    const usual = Array.from({ length: level.target_sets_min }, () => ({}));
    const sets = line.sets?.length ? line.sets : usual;
    return {
      id: newId(),
      exercise_id: line.exercise_id,
      position,
      intensity_level: timed ? null : (line.intensity_level ?? 'medium'),
      intensity_source: null,
      note: line.note ?? null,
      superset_group: line.superset_group ?? null,
      superset_rest_s: null,
      planned_sets: null,
      sets: sets.map((set, index) => setFrom(set, index, line, week)),
    };
  });
}

/** Ticks sets every three minutes, or closer where they would not fit into the workout. */
function ticked(entries: StoredEntry[], start: Date, until: Date): StoredEntry[] {
  const count = entries.reduce((sum, entry) => sum + entry.sets.length, 0);
  const pace = Math.min(3, (LASTS_MIN - 2) / count) * MINUTE;
  let at = start.getTime();
  return entries.map(entry => ({
    ...entry,
    sets: entry.sets.map(set => {
      at += pace;
      return { ...set, completed_at: at > until.getTime() ? null : new Date(at).toISOString() };
    }),
  }));
}

interface Person {
  profileId: string;
  userId: string;
}

const content = (slug: string): WorkoutContent => ({
  source_template_id: slug,
  source_template_known: true,
  title: systemSet(slug)?.name ?? null,
  status: 'planned',
  scheduled_on: null,
  started_at: null,
  finished_at: null,
  note: null,
  coach_note: null,
  assigned_by_user_id: null,
  lead: null,
  exercises: [],
});

export function addPlan(
  db: Database,
  person: Person,
  slug: string,
  scheduled_on: string | null,
  more: Partial<WorkoutContent> = {},
) {
  const exercises = entriesOf(slug, 10);
  const plan = { ...content(slug), scheduled_on, exercises, ...more };
  return storeWorkout(db, { id: newId(), profile_id: person.profileId }, plan, undefined);
}

export function addDone(
  db: Database,
  person: Person,
  slug: string,
  start: Date,
  week: number,
  more: Partial<WorkoutContent> = {},
) {
  const end = new Date(start.getTime() + LASTS_MIN * MINUTE);
  const finished_at = end.toISOString();
  const done: WorkoutContent = {
    ...content(slug),
    status: 'done',
    started_at: start.toISOString(),
    finished_at,
    lead: { coach: false, active: false, last_at: finished_at, user_id: person.userId },
    exercises: ticked(entriesOf(slug, week), start, end),
    ...more,
  };
  return storeWorkout(db, { id: newId(), profile_id: person.profileId }, done, undefined);
}

export function addRunning(db: Database, person: Person, slug: string, start: Date) {
  const now = db.now();
  const running: WorkoutContent = {
    ...content(slug),
    status: 'in_progress',
    started_at: start.toISOString(),
    lead: { coach: false, active: true, last_at: now.toISOString(), user_id: person.userId },
    exercises: ticked(entriesOf(slug, 10), start, now),
  };
  return storeWorkout(db, { id: newId(), profile_id: person.profileId }, running, undefined);
}

/** A sample every five seconds, higher during sets. */
export function addPulse(db: Database, workout: { id: string } & WorkoutContent) {
  const start = Date.parse(workout.started_at ?? '');
  const end = Date.parse(workout.finished_at ?? '');
  const sets = workout.exercises
    .flatMap(entry => entry.sets)
    .map(set => ({ id: set.id, to: Date.parse(set.completed_at ?? '') }));
  const phases = sets.flatMap(({ id, to }) => [
    { at: to - 40_000, phase: 'load', set_id: id },
    { at: to, phase: 'rest', set_id: id },
  ]);
  const samples: [number, number][] = [];
  let beats = 92;
  for (let at = start; at <= end; at += 5_000) {
    const inSet = sets.some(({ to }) => at > to - 40_000 && at <= to);
    const aim = (inSet ? 152 : 108) + 6 * Math.sin((at - start) / 400_000);
    beats += (aim - beats) * (inSet ? 0.22 : 0.08);
    samples.push([at, Math.round(beats)]);
  }
  const trace = JSON.stringify({ samples, phases, kcal: 410 });
  db.run('INSERT INTO pulses VALUES (?, ?)', workout.id, trace);
}
