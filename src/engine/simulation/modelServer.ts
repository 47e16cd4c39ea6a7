import type { LocalWorkout, WorkoutPayload } from '@/engine/workoutTypes';
import type {
  SetRecord,
  WorkoutDetail,
  WorkoutExerciseRecord,
} from '@/training-data/workoutRecords';

export interface StoredWorkout extends WorkoutDetail {
  version: number;
  exercises: (WorkoutExerciseRecord & { sets: SetRecord[] })[];
}

/** The rules of the diary server for uploads, deletes and comments, without a database. */
export class ModelServer {
  readonly workouts = new Map<string, StoredWorkout>();
  private time = 0;

  list(profileId: string): StoredWorkout[] {
    return [...this.workouts.values()].filter(workout => workout.profile_id === profileId);
  }

  get(id: string): StoredWorkout {
    return this.workouts.get(id) ?? refuse(404, 'Запись не найдена');
  }

  put(id: string, payload: WorkoutPayload): StoredWorkout {
    const stored = this.workouts.get(id);
    const { base_version: base, revert_to_plan: revert, unlog_ids: _unlog, ...sent } = payload;
    if (!stored) return this.store(id, sent, (base ?? 0) + 1);
    if (stored.profile_id !== sent.profile_id) refuse(409, 'Тренировка записана в другом дневнике');
    if (base != null && base !== stored.version) {
      refuse(409, { code: 'version_conflict', workout: stored });
    }
    if (sent.status === 'planned' && stored.status === 'done') {
      refuse(409, { code: 'workout_finished', workout: stored });
    }
    if (sent.status === 'planned' && stored.status === 'in_progress' && !revert) return stored;
    const staysDone = stored.status === 'done' && sent.status === 'in_progress';
    const { status, scheduled_on, started_at, finished_at } = staysDone ? stored : sent;
    const times = { status, scheduled_on, started_at, finished_at };
    return this.store(id, { ...sent, ...times }, stored.version + 1);
  }

  /** Somebody else's edit, on another phone. */
  edit(id: string, change: (workout: StoredWorkout) => Partial<StoredWorkout>): StoredWorkout {
    const workout = this.get(id);
    return this.store(id, { ...workout, ...change(workout) }, workout.version + 1);
  }

  delete(id: string): void {
    this.get(id);
    this.workouts.delete(id);
  }

  private store(
    id: string,
    content: Omit<WorkoutPayload, 'base_version'> | LocalWorkout | StoredWorkout,
    version: number,
  ): StoredWorkout {
    this.time += 1;
    const isPlan = content.status === 'planned';
    const before = this.workouts.get(id);
    const workout = structuredCloneOf({
      ...content,
      ...(isPlan && { started_at: null, finished_at: null }),
      id,
      version,
      source_template_id: content.source_template_id ?? before?.source_template_id ?? null,
      assigned_by_user_id: before?.assigned_by_user_id ?? null,
      updated_at: new Date(this.time).toISOString(),
      exercises: content.exercises.map(entry => ({
        ...entry,
        previous_sets: [],
        sets: (entry.sets ?? []).map(set => (isPlan ? { ...set, completed_at: null } : set)),
      })),
    }) as StoredWorkout;
    this.workouts.set(id, workout);
    return workout;
  }
}

function structuredCloneOf<T>(value: T): T {
  return JSON.parse(JSON.stringify(value)) as T;
}

/** What the app's client throws for such an answer. */
export function refuse(status: number, detail: unknown): never {
  const message = typeof detail === 'string' ? detail : `API request failed with ${status}`;
  throw Object.assign(new Error(message), { name: 'ApiError', status, detail });
}
