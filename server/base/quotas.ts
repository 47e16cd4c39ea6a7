import type { Database } from './database';
import { refuse } from './refusal';

/**
 * The most records of a diary or an account. Nobody reaches these numbers by training, and without them one
 * account could stall the server for all.
 */
const QUOTAS = {
  workouts: { of: 'profile_id', most: 20_000, what: 'тренировок в дневник' },
  workout_entries: { of: 'profile_id', most: 100_000, what: 'упражнений в тренировки дневника' },
  exercises: { of: 'profile_id', most: 2_000, what: 'своих упражнений в дневник' },
  one_rms: { of: 'profile_id', most: 5_000, what: 'введённых 1ПМ в дневник' },
  measurements: { of: 'profile_id', most: 20_000, what: 'замеров в дневник' },
  body_sizes: { of: 'profile_id', most: 20_000, what: 'дней с замерами в дневник' },
  invites: { of: 'profile_id', most: 2_000, what: 'приглашений в дневник' },
  shares: { of: 'profile_id', most: 10_000, what: 'ссылок в дневник' },
  templates: { of: 'owner_id', most: 20_000, what: 'наборов в аккаунт' },
  members: { of: 'user_id', most: 1_000, what: 'дневников в аккаунт' },
} as const;

/** Call it before records are added for this diary or account. */
export function refuseOverQuota(
  db: Database,
  table: keyof typeof QUOTAS,
  owner: string,
  added = 1,
) {
  const { of, most, what } = QUOTAS[table];
  const kept = db.one<{ count: number }>(
    `SELECT count(*) AS count FROM ${table} WHERE ${of} = ?`,
    owner,
  );
  if ((kept?.count ?? 0) + added <= most) return;
  refuse(422, `Больше ${most.toLocaleString('ru')} ${what} не помещается`);
}
