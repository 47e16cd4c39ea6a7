import { formWith, idOf, type Person, PNG, workoutBody } from './world';

export const ROLES = ['athlete', 'maker', 'editor', 'viewer', 'stranger'] as const;
export type Role = (typeof ROLES)[number];

/** Who may do what: every member, writers, owners, coaches, writing coaches, the athlete, any account. */
export const ROLES_BY_PERMISSION = {
  R: ['athlete', 'maker', 'editor', 'viewer'],
  W: ['athlete', 'maker', 'editor'],
  O: ['athlete', 'maker'],
  C: ['maker', 'editor', 'viewer'],
  CW: ['maker', 'editor'],
  me: ['athlete'],
  any: ROLES,
  everybody: ROLES,
} as const satisfies Record<string, readonly Role[]>;

export type World = Record<Role, Person> & {
  file: string;
  diary: string;
  exercise: string;
  measurement: string;
  maximum: string;
  share: string;
  token: string;
  hash: string;
  code: string;
  setup: string;
};

/** In a path, `{name}` stands for a record of the shared diary, `{role}` for the caller. */
export type Row = [
  mark: keyof typeof ROLES_BY_PERMISSION,
  method: string,
  path: string,
  body?: (world: World, role: Role) => unknown,
  /** The answer's status where it is no success, for all or by role. */
  expected?: number | Partial<Record<Role, number>>,
];

export const sampleExercises = [
  { exercise_id: idOf('back_squat'), sets: [{ target_reps_min: 5, target_reps_max: 8 }] },
];
export const shareBody = ({ diary }: World) => ({
  source_type: 'workout',
  source_id: 'done athlete',
  profile_id: diary,
  include_weights: true,
  include_notes: true,
});
const numbers = {
  target_percent_min: 60,
  target_percent_max: 70,
  target_sets_min: 3,
  target_sets_max: 4,
  target_reps_min: 8,
  target_reps_max: 10,
  rest_min_s: 60,
  rest_max_s: 90,
  recovery_days: 3,
};
export const sizes = {
  weight_kg: 80,
  weight_updated_at: null,
  girths: [{ point: 'arm', side: 'left', cm: 35, updated_at: null }],
};
const own = ({ diary }: World) => ({ profile_id: diary });

/** Every operation with a request that succeeds where it is allowed. */
export const TABLE: Row[] = [
  [
    'everybody',
    'POST',
    '/auth/register',
    () => ({ display_name: 'Н', email: 'n@n.ru', password: 'secret12' }),
  ],
  ['everybody', 'POST', '/auth/login', w => ({ email: w.athlete.email, password: 'secret12' })],
  ['everybody', 'POST', '/auth/setup-password', w => ({ token: w.setup, password: 'secret34' })],
  ['any', 'GET', '/auth/session'],
  ['any', 'POST', '/auth/logout'],
  [
    'any',
    'POST',
    '/auth/change-password',
    () => ({ current_password: 'secret12', new_password: 'secret34' }),
  ],
  ['any', 'PATCH', '/auth/me', () => ({ display_name: 'Новое имя' })],

  ['any', 'GET', '/profiles'],
  ['any', 'POST', '/profiles', () => ({ display_name: 'Спортсмен' })],
  ['any', 'POST', '/profiles/self', () => ({})],
  ['W', 'PATCH', '/profiles/{diary}', () => ({ default_height_cm: 180 })],
  ['O', 'GET', '/profiles/{diary}/access'],
  ['O', 'DELETE', '/profiles/{diary}/access/nobody'],
  ['R', 'POST', '/profiles/{diary}/archive', undefined, { athlete: 409 }],
  ['R', 'POST', '/profiles/{diary}/unarchive', undefined, { athlete: 409 }],
  ['O', 'GET', '/profiles/{diary}/invite-codes'],
  [
    'O',
    'POST',
    '/profiles/{diary}/invite-codes',
    () => ({ expires_in_days: 14, relationship: 'coach', role: 'editor' }),
  ],
  ['everybody', 'GET', '/profile-invites/{code}'],
  ['any', 'POST', '/profile-invites/redeem', w => ({ code: w.code }), { stranger: 409 }],
  ['R', 'GET', '/profiles/{diary}/photo'],
  ['W', 'PUT', '/profiles/{diary}/photo', () => formWith(PNG)],
  ['W', 'DELETE', '/profiles/{diary}/photo'],

  ['R', 'GET', '/profiles/{diary}/training-preferences'],
  [
    'W',
    'PUT',
    '/profiles/{diary}/training-preferences',
    () => ({ main_goal: 'strength', goals: [] }),
  ],
  ['O', 'PUT', '/profiles/{diary}/week-goal', () => ({ days_per_week: 4 })],
  ['R', 'GET', '/profiles/{diary}/active-program'],
  ['W', 'PUT', '/profiles/{diary}/active-program', () => ({ program: 'fullbody10' })],
  ['R', 'GET', '/profiles/{diary}/exercise-favorites'],
  ['R', 'PUT', '/profiles/{diary}/exercise-favorites/{exercise}', () => ({ is_favorite: true })],
  ['R', 'GET', '/profiles/{diary}/exercise-notes'],
  [
    'W',
    'PUT',
    '/profiles/{diary}/exercise-notes/{exercise}',
    () => ({ note: 'Упоры на 4', seen: ['Упоры'] }),
  ],
  ['R', 'GET', '/profiles/{diary}/exercise-settings'],
  ['W', 'PUT', '/profiles/{diary}/exercise-settings/{exercise}', () => ({ weight_step_kg: 1.25 })],
  ['R', 'GET', '/profiles/{diary}/intensity-settings'],
  ['W', 'PUT', '/profiles/{diary}/intensity-settings/legs/heavy', () => numbers],
  ['W', 'DELETE', '/profiles/{diary}/intensity-settings/legs/heavy'],
  ['R', 'GET', '/profiles/{diary}/one-rms'],
  ['R', 'GET', '/profiles/{diary}/one-rms/{exercise}'],
  [
    'W',
    'POST',
    '/profiles/{diary}/one-rms',
    w => ({
      exercise_id: w.exercise,
      one_rm_kg: 90,
      recorded_at: '2026-01-05T10:00:00Z',
      time_zone: 'UTC',
    }),
  ],
  ['W', 'DELETE', '/profiles/{diary}/one-rms/{exercise}/{maximum}'],

  ['R', 'GET', '/measurements?profile_id={diary}'],
  [
    'W',
    'POST',
    '/measurements/manual',
    w => ({ ...own(w), measured_on: '2026-01-05', weight_kg: 80 }),
  ],
  ['W', 'DELETE', '/measurements/{measurement}'],
  ['W', 'POST', '/measurements/{measurement}/restore'],
  ['R', 'GET', '/measurements/{measurement}/segments'],
  ['W', 'POST', '/uploads/pdf?profile_id={diary}', () => formWith('%PDF-1.4'), 422],
  ['any', 'POST', '/uploads/photo-extract', () => formWith(PNG), 422],
  ['R', 'GET', '/profiles/{diary}/body-sizes'],
  ['W', 'PUT', '/profiles/{diary}/body-sizes/2026-01-05', () => ({ weight_kg: 80 })],
  ['W', 'DELETE', '/profiles/{diary}/body-sizes/2026-01-05', () => sizes],
  ['W', 'POST', '/profiles/{diary}/body-sizes/2026-01-05/restore', () => sizes],

  ['R', 'GET', '/exercises?profile_id={diary}&include_archived=true'],
  [
    'W',
    'POST',
    '/exercises',
    w => ({ ...own(w), name: 'Моё', kind: 'time', primary_muscle: 'abs', equipment: 'other' }),
  ],
  ['me', 'DELETE', '/exercises/{exercise}'],
  ['R', 'GET', '/templates?profile_id={diary}'],
  [
    'W',
    'PUT',
    '/templates/own {role}?profile_id={diary}',
    () => ({
      name: 'Набор',
      exercises: sampleExercises,
      seen: [null, { name: 'Набор', exercises: sampleExercises }],
    }),
  ],
  ['W', 'DELETE', '/templates/own {role}?profile_id={diary}'],

  ['any', 'GET', '/coach/athletes?today=2026-01-05&tz=Europe%2FMoscow'],
  ['any', 'GET', '/coach/athletes/day?on=2026-01-05'],
  ['C', 'PUT', '/coach/athletes/{diary}/note', () => ({ note: 'Колено', seen: ['Плечо'] })],
  ['C', 'POST', '/coach/athletes/{diary}/viewed', () => ({ workout_ids: ['done athlete'] })],
  ['C', 'POST', '/coach/workouts/done athlete/viewed'],
  [
    'CW',
    'PUT',
    '/coach/athletes/{diary}/templates/issued {role}',
    () => ({
      source_template_id: 'mass-push',
      exercises: sampleExercises,
      seen: [{ exercises: sampleExercises }],
    }),
  ],
  ['CW', 'DELETE', '/coach/athletes/{diary}/templates/issued {role}'],

  ['R', 'GET', '/workouts?profile_id={diary}'],
  ['R', 'GET', '/workouts/done athlete'],
  ['W', 'PUT', '/workouts/new', w => workoutBody(w.diary, 'done', '2026-01-05T10:00:00Z')],
  ['W', 'DELETE', '/workouts/done athlete'],
  [
    'CW',
    'PUT',
    '/workouts/done athlete/coach-note',
    () => ({ note: 'Хорошо', seen: null, base_version: 1, phone_id: 'phone' }),
  ],
  ['W', 'POST', '/workouts/running {role}/lead'],
  ['W', 'POST', '/workouts/done {role}/resume?base_version=1&utc_offset_minutes=0'],
  ['W', 'POST', '/workouts/running {role}/revert-to-plan'],
  [
    'W',
    'POST',
    '/workouts/done athlete/copy',
    w => ({ profile_ids: [w.diary], scheduled_on: '2026-01-05', press_id: 'one' }),
  ],
  ['R', 'GET', '/workouts/done athlete/pulse'],
  ['W', 'PUT', '/workouts/done athlete/pulse', () => ({ samples: [[1, 90]], phases: [], kcal: 5 })],

  ['any', 'GET', '/me/hints'],
  ['any', 'POST', '/me/hints', () => ({ shown: ['a'] })],
  ['any', 'POST', '/me/hints/reset'],
  ['me', 'POST', '/shares/preview-source', shareBody],
  ['me', 'POST', '/shares', w => ({ ...shareBody(w), snapshot_hash: w.hash })],
  ['me', 'GET', '/shares?profile_id={diary}'],
  ['me', 'DELETE', '/shares/{share}'],
  ['any', 'POST', '/shares/preview', w => ({ token: w.token })],
  ['me', 'POST', '/shares/save', w => ({ ...own(w), token: w.token })],

  ['everybody', 'GET', '/health'],
  ['everybody', 'GET', '/updates/apk', undefined, 404],
  ['everybody', 'GET', '/download/Vandelorix.apk', undefined, 404],
  ['everybody', 'GET', '/updates/manifest', undefined, 204],
  ['everybody', 'GET', '/updates/assets/1/android/a/b.png', undefined, 404],
];
