import type { Database } from '../base/database';
import type { StoredWorkout } from '../training/storedWorkout';

/** A sample every five seconds, higher during sets. */
export function addPulse(db: Database, workout: StoredWorkout) {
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
