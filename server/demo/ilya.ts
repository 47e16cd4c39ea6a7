import { dayKey, startOfWeek } from '@/foundation/language/days';
import { FULLBODY_10, templateSlugs } from '@/training-data/library/builtinSets';

import { keepPreferences, preferencesOf, withWeekGoal } from '../account/preferences';
import type { Database } from '../base/database';
import { addMeasurement, PARTS, type ReportSegment, TISSUES } from '../body/measurements';
import { putSizes } from '../body/sizes';
import { bySlug } from '../training/catalogue';
import { addExercise } from '../training/exercises';
import { addMaximum } from '../training/oneRms';
import { addShare } from '../training/shares';
import type { StoredWorkout } from '../training/storedWorkout';
import { systemSet } from '../training/systemSets';
import { linesFrom } from '../training/templateLines';
import { type StoredTemplate, storeTemplate } from '../training/templates';
import { holdsRecord } from '../training/workoutDetail';
import { addDone, addPlan, addPulse, startingMaximum } from './demoWorkouts';
import { daysAgo, type PastDatabase } from './past';

interface Person {
  userId: string;
  profileId: string;
}

const SPLIT = ['mass-push', 'mass-pull', 'mass-legs'];
/** Weeks before this one in which fewer than three workouts were done; the streak breaks four weeks ago. */
const FEWER: Record<number, number> = { 7: 2, 4: 1 };

const idOf = (slug: string) => bySlug.get(slug)?.id ?? '';

/** Before the program he typed in what he lifts in its exercises; otherwise each would begin with a record. */
function typeMaxima(past: PastDatabase, { profileId }: Person, done: StoredWorkout[]) {
  const known = new Set(done.flatMap(({ exercises }) => exercises.map(entry => entry.exercise_id)));
  const slugs = templateSlugs(FULLBODY_10);
  for (const exercise of slugs.flatMap(slug => bySlug.get(slug) ?? [])) {
    if (exercise.kind !== 'weight_reps' || known.has(exercise.id)) continue;
    const kg = Math.ceil((startingMaximum(exercise) * 1.1) / 2.5) * 2.5;
    addMaximum(past, profileId, exercise.id, kg, past.now().toISOString());
  }
}

/** Ten weeks of Mondays, Wednesdays and Fridays up to yesterday. Gives the workouts, oldest first. */
function train(past: PastDatabase, today: Date, person: Person): StoredWorkout[] {
  const monday = startOfWeek(today);
  const done: StoredWorkout[] = [];
  let program = 0;
  for (let weeksAgo = 10; weeksAgo >= 0; weeksAgo -= 1) {
    for (const weekday of [0, 2, 4].slice(0, FEWER[weeksAgo] ?? 3)) {
      const start = new Date(monday);
      start.setDate(monday.getDate() - 7 * weeksAgo + weekday);
      start.setHours(18, 30);
      if (dayKey(start) >= dayKey(today)) break;
      if (weeksAgo <= 2) program += 1;
      if (program === 1) typeMaxima(past, person, done);
      const slug = weeksAgo > 2 ? (SPLIT[done.length % 3] ?? '') : `fullbody10-${program}`;
      past.travelTo(new Date(start.getTime() + 65 * 60_000));
      done.push(addDone(past, person, slug, start, 10 - weeksAgo));
    }
  }
  return done;
}

/** The coach has not seen two workouts yet, the newest with a record and the newest without one. */
function view(past: PastDatabase, done: StoredWorkout[], coachId: string) {
  const newest = done.toReversed();
  const unseen = [true, false].map(
    record => newest.find(workout => holdsRecord(past, workout.id) === record)?.id,
  );
  for (const { id } of done) {
    if (!unseen.includes(id)) past.run('INSERT INTO viewed VALUES (?, ?)', id, coachId);
  }
}

function plan(past: PastDatabase, person: Person, coachId: string, done: StoredWorkout[]) {
  const yesterday = dayKey(daysAgo(past, 1));
  const last = done.at(-1);
  const next = Number(last?.source_template_id?.split('-')[1] ?? 0) + 1;
  if (dayKey(new Date(last?.moment ?? 0)) !== yesterday) {
    addPlan(past, person, 'home-bodyweight', yesterday);
  }
  addPlan(past, person, 'mass-upper', dayKey(past.now()), {
    assigned_by_user_id: coachId,
    coach_note: 'Держи паузу внизу жима. Если плечо беспокоит, замени жим на гантели.',
  });
  addPlan(past, person, `fullbody10-${next}`, dayKey(daysAgo(past, -2)));
  addPlan(past, person, 'cardio-core', null);
}

const MEASURED = [
  { ago: 70, weight_kg: 82.4, skeletal_muscle_mass_kg: 36, body_fat_percent: 21.5 },
  { ago: 35, weight_kg: 81.2, skeletal_muscle_mass_kg: 36.4, body_fat_percent: 20.1 },
  { ago: 7, weight_kg: 80.3, skeletal_muscle_mass_kg: 36.8, body_fat_percent: 19 },
  { ago: 2, weight_kg: 80.1, skeletal_muscle_mass_kg: 36.9, body_fat_percent: 18.8 },
];
/** Kilograms of muscle and fat, as a share of the whole body's. */
const SHARES = { right_arm: 0.1, left_arm: 0.098, trunk: 0.76, right_leg: 0.27, left_leg: 0.268 };

function segmentsOf(muscle: number, fat: number): ReportSegment[] {
  return TISSUES.flatMap(segment_type =>
    PARTS.map(body_part => {
      const kg = (segment_type === 'muscle' ? muscle : fat * 0.65) * SHARES[body_part];
      const percent = segment_type === 'muscle' ? 92 + 280 * SHARES[body_part] ** 2 : 128;
      return {
        body_part,
        segment_type,
        value_kg: Math.round(kg * 100) / 100,
        percent_of_norm: Math.min(108, Math.round(percent)) + (segment_type === 'fat' ? 12 : 0),
        status: segment_type === 'muscle' ? (percent < 95 ? 'low' : 'normal') : 'high',
      };
    }),
  );
}

function measure(past: PastDatabase, { profileId }: Person) {
  for (const { ago, ...metrics } of MEASURED) {
    const on = daysAgo(past, ago, 8, 0);
    const fat = Math.round(metrics.weight_kg * metrics.body_fat_percent) / 100;
    const more = {
      body_fat_mass_kg: Math.round(fat * 10) / 10,
      fat_free_mass_kg: Math.round((metrics.weight_kg - fat) * 10) / 10,
      bmi: Math.round((metrics.weight_kg / 1.82 ** 2) * 10) / 10,
      visceral_fat_level: ago > 30 ? 8 : 7,
    };
    const segments = ago === 2 ? [] : segmentsOf(metrics.skeletal_muscle_mass_kg, fat);
    addMeasurement(past, profileId, dayKey(on), { ...metrics, ...more }, segments);
  }
}

function tape(past: PastDatabase, { profileId }: Person) {
  const monday = startOfWeek(past.now());
  for (let weeksAgo = 10; weeksAgo >= 0; weeksAgo -= 1) {
    const at = new Date(monday);
    at.setDate(monday.getDate() - 7 * weeksAgo);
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

function addSets(past: PastDatabase, { userId, profileId }: Person, coachId: string): string {
  const line = (slug: string, reps: [number, number], kg?: number) => ({
    exercise_id: idOf(slug),
    sets: [1, 2, 3].map(() => ({
      ...(kg !== undefined && { target_weight_kg: kg }),
      target_reps_min: reps[0],
      target_reps_max: reps[1],
    })),
  });
  const set = (id: string, name: string, focus: string, lines: unknown[]): StoredTemplate => ({
    id,
    owner_id: userId,
    issued_to: null,
    name,
    focus,
    note: null,
    split: null,
    level: null,
    source_template_id: null,
    created_at: past.now().toISOString(),
    deleted_at: null,
    lines: linesFrom({ exercises: lines }),
  });
  const heavy = set(
    '5f0c8a52-6c1e-4f5b-9d3a-1f6f5f0f7a01',
    'Мой верх',
    'грудь, широчайшие, бицепс',
    [
      line('barbell_bench_press', [6, 8], 65),
      line('lat_pulldown', [8, 10], 55),
      line('incline_dumbbell_curl', [10, 12], 12),
    ],
  );
  storeTemplate(past, heavy);
  storeTemplate(
    past,
    set('5f0c8a52-6c1e-4f5b-9d3a-1f6f5f0f7a02', 'Короткая дома', 'грудь, квадрицепсы', [
      line('push_up', [12, 15]),
      line('bodyweight_squat', [15, 20]),
    ]),
  );
  const source = systemSet('mass-legs');
  const issued = set('5f0c8a52-6c1e-4f5b-9d3a-1f6f5f0f7a03', source?.name ?? '', '', [
    line('back_squat', [8, 10], 80),
    line('romanian_deadlift', [8, 10], 70),
    line('leg_press', [10, 12], 120),
  ]);
  storeTemplate(past, {
    ...issued,
    owner_id: coachId,
    issued_to: profileId,
    focus: source?.focus ?? null,
    note: 'Между подходами приседа отдыхай не меньше трёх минут.',
    split: source?.split ?? null,
    level: source?.level ?? null,
    source_template_id: source?.id ?? null,
  });
  return heavy.id;
}

function setPreferences(past: PastDatabase, { profileId }: Person) {
  const monday = startOfWeek(past.now());
  monday.setDate(monday.getDate() - 42);
  const answers = {
    ...preferencesOf(past, profileId),
    experience: 'intermediate',
    main_goal: 'muscle',
    goals: ['fitness'],
    equipment: ['full_gym'],
    training_days: [1, 3, 5],
    onboarding_completed: true,
  };
  const atFirst = withWeekGoal(answers, 2, dayKey(monday));
  keepPreferences(past, profileId, withWeekGoal(atFirst, 3, dayKey(monday)));
  past.run(
    `UPDATE profiles SET gender = 'male', default_height_cm = 182, active_program = 'fullbody10' WHERE id = ?`,
    profileId,
  );
}

function setSmallThings(past: PastDatabase, { userId, profileId }: Person) {
  const custom = addExercise(past, profileId, userId, {
    name: 'Тяга к поясу с петлёй',
    kind: 'weight_reps',
    primary_muscle: 'lats',
    equipment: 'cable',
  });
  const now = past.now().toISOString();
  for (const id of [idOf('barbell_bench_press'), idOf('pull_up'), custom.id]) {
    past.run('INSERT INTO favorites VALUES (?, ?, ?, ?)', profileId, userId, id, now);
  }
  const prefs: [slug: string, note: string | null, step: number | null][] = [
    ['back_squat', 'Стойки на 12, упоры на 4. Пояс с третьего подхода.', null],
    ['lat_pulldown', 'Валик на 5, широкая рукоять.', null],
    ['dumbbell_shoulder_press', null, 2],
  ];
  for (const [slug, note, step] of prefs) {
    past.run('INSERT INTO exercise_prefs VALUES (?, ?, ?, ?)', profileId, idOf(slug), note, step);
  }
}

/** Fills the diary of the athlete who has everything; gives the token of his live share link. */
export function fillIlya(
  past: PastDatabase,
  db: Database,
  person: Person,
  coachId: string,
): string {
  const now = db.now();
  const done = train(past, now, person);
  past.travelTo(daysAgo(db, 35));
  addMaximum(past, person.profileId, idOf('deadlift'), 140, past.now().toISOString());
  past.travelTo(now);
  setPreferences(past, person);
  setSmallThings(past, person);
  measure(past, person);
  tape(past, person);
  plan(past, person, coachId, done);
  view(past, done, coachId);
  for (const workout of done.slice(-2)) addPulse(past, workout);
  past.run(
    'UPDATE workouts SET coach_note = ? WHERE id = ?',
    'Хороший темп. В следующий раз добавь 2,5 кг в первом упражнении.',
    done.at(-1)?.id,
  );
  past.run(
    'UPDATE members SET note = ? WHERE profile_id = ? AND user_id = ?',
    'Бережёт правое плечо. Готовится к полумарафону в мае.',
    person.profileId,
    coachId,
  );
  const own = addSets(past, person, coachId);
  const user = { id: person.userId, email: '', display_name: '', password_set_at: null };
  const body = {
    source_type: 'template',
    source_id: own,
    include_weights: true,
    include_notes: false,
  };
  const request = { db: past, user, body };
  return addShare(request, person.profileId, 'demo-share-of-a-set-with-weights-0000000000').token;
}
