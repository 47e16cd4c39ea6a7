import type { SetRecord, WorkoutDetail, WorkoutExerciseRecord } from '@/records/workoutRecords';
import type { WorkoutPayload } from '@/records/workoutTypes';

export interface StoredWorkout extends WorkoutDetail {
  version: number;
  exercises: (WorkoutExerciseRecord & { sets: SetRecord[] })[];
}

/** A request that has changed the server, or tried to, as the real one takes it. */
interface ServerCall {
  method: 'PUT' | 'POST' | 'DELETE';
  path: string;
  body?: object;
  status: number;
  /** The workout of the answer, or of the conflict. */
  workout?: StoredWorkout;
}

/** The rules of the diary server for uploads, deletes and comments, without a database. */
export class ModelServer {
  readonly workouts = new Map<string, StoredWorkout>();
  readonly calls: ServerCall[] = [];
  private time = 0;

  list(profileId: string): StoredWorkout[] {
    return [...this.workouts.values()].filter(workout => workout.profile_id === profileId);
  }

  get(id: string): StoredWorkout {
    return this.workouts.get(id) ?? refuse(404, 'Запись не найдена');
  }

  put(id: string, payload: WorkoutPayload): StoredWorkout {
    return this.answer({ method: 'PUT', path: `/workouts/${id}`, body: payload }, () =>
      this.upload(id, payload),
    );
  }

  comment(id: string, note: string | null): StoredWorkout {
    const path = `/workouts/${id}/coach-note`;
    return this.answer({ method: 'PUT', path, body: { note } }, () => {
      const workout = this.get(id);
      return this.store(id, { ...workout, coach_note: note }, workout.version + 1);
    });
  }

  /** Somebody else's edit, on another phone. */
  edit(id: string, exercises: StoredWorkout['exercises']): StoredWorkout {
    const { version, ...workout } = this.get(id);
    return this.put(id, { ...workout, base_version: version, exercises } as WorkoutPayload);
  }

  /** Somebody else ends it, on another phone. */
  finish(id: string, atMs: number): StoredWorkout {
    const { version, ...workout } = this.get(id);
    const end = { status: 'done', finished_at: new Date(atMs).toISOString() };
    return this.put(id, { ...workout, ...end, base_version: version } as WorkoutPayload);
  }

  lead(id: string): StoredWorkout {
    return this.answer({ method: 'POST', path: `/workouts/${id}/lead` }, () => {
      const workout = this.get(id);
      if (workout.status !== 'in_progress') refuse(409, 'Тренировка не идёт');
      return this.store(id, workout, workout.version + 1);
    });
  }

  delete(id: string, seenVersion?: number): void {
    const query = seenVersion === undefined ? '' : `?base_version=${seenVersion}`;
    this.answer({ method: 'DELETE', path: `/workouts/${id}${query}` }, () => {
      const workout = this.get(id);
      if (seenVersion !== undefined && seenVersion !== workout.version) {
        refuse(409, { code: 'version_conflict', workout });
      }
      this.workouts.delete(id);
      return undefined;
    });
  }

  private answer<T extends StoredWorkout | undefined>(
    call: Pick<ServerCall, 'method' | 'path' | 'body'>,
    run: () => T,
  ): T {
    try {
      const workout = run();
      this.calls.push({ ...call, status: workout ? 200 : 204, workout });
      return workout;
    } catch (error) {
      const { status, detail } = error as { status: number; detail: { workout?: StoredWorkout } };
      this.calls.push({ ...call, status, workout: detail.workout });
      throw error;
    }
  }

  private upload(id: string, payload: WorkoutPayload): StoredWorkout {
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

  private store(
    id: string,
    content: Omit<WorkoutPayload, 'base_version'> | StoredWorkout,
    version: number,
  ): StoredWorkout {
    this.time += 1;
    const isPlan = content.status === 'planned';
    const before = this.workouts.get(id);
    const workout = {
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
    };
    const stored = JSON.parse(JSON.stringify(workout)) as StoredWorkout;
    this.workouts.set(id, stored);
    return stored;
  }
}

/** What the app's client throws for such an answer. */
export function refuse(status: number, detail: unknown): never {
  const message = typeof detail === 'string' ? detail : `API request failed with ${status}`;
  throw Object.assign(new Error(message), { name: 'ApiError', status, detail });
}
