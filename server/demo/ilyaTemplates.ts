import type { Database } from '../base/database';
import { bySlug } from '../training/catalogue';
import { addExercise } from '../training/exercises';
import { addShare } from '../training/shares';
import { systemTemplate } from '../training/systemTemplates';
import { linesFrom } from '../training/templateLines';
import { type StoredTemplate, storeTemplate } from '../training/templates';
import type { PastDatabase } from './past';
import type { Person } from './people';

const idOf = (slug: string) => bySlug.get(slug)?.id ?? '';

const line = (slug: string, reps: [number, number], kg?: number) => ({
  exercise_id: idOf(slug),
  sets: [1, 2, 3].map(() => ({
    ...(kg !== undefined && { target_weight_kg: kg }),
    target_reps_min: reps[0],
    target_reps_max: reps[1],
  })),
});

/**
 * Adds two templates of his own, one with weights, and one issued by the coach. Gives the id of the
 * first.
 */
export function addTemplates(
  past: PastDatabase,
  { userId, profileId }: Person,
  coachId: string,
): string {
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
      line('barbell_bench_press', [6, 8], 60),
      line('lat_pulldown', [8, 10], 57.5),
      line('incline_dumbbell_curl', [10, 12], 9),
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
  const source = systemTemplate('mass-legs');
  const issued = set('5f0c8a52-6c1e-4f5b-9d3a-1f6f5f0f7a03', source?.name ?? '', '', [
    line('back_squat', [8, 10], 80),
    line('romanian_deadlift', [8, 10], 60),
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

/** Adds a custom exercise, favourites, notes and a weight step. */
export function addExercisePrefs(past: PastDatabase, { userId, profileId }: Person) {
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

/** Shares a template and gives the token of its link. */
export function shareTemplate(
  db: Database,
  { userId, profileId }: Person,
  source_id: string,
): string {
  const user = { id: userId, email: '', display_name: '', password_set_at: null };
  const body = {
    source_type: 'template',
    source_id,
    include_weights: true,
    include_notes: false,
  };
  const token = 'demo-share-of-a-set-with-weights-0000000000';
  return addShare({ db, user, body, profileId }, token).token;
}
