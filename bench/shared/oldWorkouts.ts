import type { App } from '../../e2e/app';

/** Gives the server's only diary a workout for each of the last days, without exercises. */
export function addOldWorkouts(app: App, count: number): void {
  app.server.db.run(
    `WITH RECURSIVE days (day) AS (SELECT 1 UNION ALL SELECT day + 1 FROM days WHERE day < ?)
     INSERT INTO workouts (id, profile_id, source_template_known, status, started_at, finished_at,
       updated_at, version, exercise_count, completed_sets, volume_kg, cardio_duration_s,
       cardio_distance_m, stored_at, moment, exercises)
     SELECT 'old' || day, profiles.id, 1, 'done', at, at, at, 1, 5, 20, 5000, 0, 0, at, at, '[]'
     FROM profiles, (SELECT day, strftime('%Y-%m-%dT10:00:00.000Z', 'now', -day || ' days') AS at FROM days)`,
    count,
  );
}
