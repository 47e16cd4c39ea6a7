import type { SetRecord, WorkoutDetail, WorkoutExerciseRecord } from '@/records/workoutRecords';
import type { CoachNotePayload, WorkoutPayload } from '@/records/workoutTypes';
import { withUnseen } from '@/training-data/workout/coachNote';
import { timesAfterRunning } from '@/training-data/workout/merging/mergedTimes';
import { WORKOUT_DELETED } from '@/training-data/workout/serverWorkout';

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
  /** The caller's own last change, in a conflict. */
  yours?: StoredWorkout;
}

interface Refusal {
  status: number;
  detail: Pick<ServerCall, 'workout' | 'yours'>;
}

/** The rules of the diary server for uploads, deletes and comments, without a database. */
export class ModelServer {
  readonly workouts = new Map<string, StoredWorkout>();
  readonly calls: ServerCall[] = [];
  /** By workout and phone: the last version that the phone has made knowing all before it. */
  private readonly left = new Map<string, StoredWorkout>();
  /** By workout, the phone that records it: only that one may cancel it. */
  private readonly recorders = new Map<string, string | undefined>();
  /** By workout, the plan from which it was begun. */
  private readonly begun = new Map<string, StoredWorkout>();
  /** The last versions of deleted workouts. */
  private readonly deleted = new Map<string, number>();
  private time = 0;

  list(profileId: string): StoredWorkout[] {
    return [...this.workouts.values()].filter(workout => workout.profile_id === profileId);
  }

  get(id: string): StoredWorkout {
    return (
      this.workouts.get(id) ??
      refuse(404, this.deleted.has(id) ? WORKOUT_DELETED : 'Запись не найдена')
    );
  }

  put(id: string, payload: WorkoutPayload): StoredWorkout {
    return this.answer({ method: 'PUT', path: `/workouts/${id}`, body: payload }, () =>
      this.upload(id, payload),
    );
  }

  comment(id: string, payload: CoachNotePayload): StoredWorkout {
    const path = `/workouts/${id}/coach-note`;
    return this.answer({ method: 'PUT', path, body: payload }, () => {
      const { base_version, phone_id } = payload;
      const workout = this.get(id);
      const own = this.leftBy(workout, base_version ?? workout.version, phone_id);
      const note =
        payload.seen === undefined
          ? payload.note
          : withUnseen(payload.note, own ? own.coach_note : payload.seen, workout.coach_note);
      if (note === workout.coach_note) return workout;
      const isOwn = this.left.get(`${id} ${phone_id}`) === workout;
      const by = isOwn || base_version === workout.version ? phone_id : undefined;
      return this.store(id, { ...workout, coach_note: note }, workout.version + 1, by);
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

  lead(id: string, phoneId = ''): StoredWorkout {
    return this.answer({ method: 'POST', path: `/workouts/${id}/lead?phone_id=${phoneId}` }, () => {
      const workout = this.get(id);
      if (workout.status !== 'in_progress') refuse(409, 'Тренировка не идёт');
      this.recorders.set(id, phoneId);
      return {
        ...this.store(id, workout, workout.version + 1, phoneId),
        begun_from: this.begun.get(id),
      };
    });
  }

  private refuseWhenRecorded({ id, status }: StoredWorkout, phoneId?: string) {
    const recorder = this.recorders.get(id);
    if (status === 'in_progress' && recorder && phoneId && recorder !== phoneId) {
      refuse(409, 'Тренировку сейчас записывает другой телефон');
    }
  }

  delete(id: string, seenVersion?: number, phoneId?: string): void {
    const query = seenVersion === undefined ? '' : `&base_version=${seenVersion}`;
    const path = `/workouts/${id}?phone_id=${phoneId ?? ''}${query}`;
    this.answer({ method: 'DELETE', path }, () => {
      if (!this.workouts.has(id) && this.deleted.has(id)) return undefined;
      const workout = this.get(id);
      this.refuseWhenRecorded(workout, phoneId);
      if (seenVersion !== undefined) this.refuseWhenChanged(workout, seenVersion, phoneId);
      this.workouts.delete(id);
      this.deleted.set(id, workout.version);
      for (const key of this.left.keys()) if (key.startsWith(id)) this.left.delete(key);
      return undefined;
    });
  }

  private refuseWhenChanged(workout: StoredWorkout, known: number, phoneId?: string) {
    if (known === workout.version) return;
    const yours = this.leftBy(workout, known, phoneId);
    refuse(409, { code: 'version_conflict', workout, yours });
  }

  /** The workout as this phone last changed it, if that was after the version `known` to it. */
  private leftBy({ id }: StoredWorkout, known: number, phoneId?: string) {
    const left = this.left.get(`${id} ${phoneId}`);
    return left && left.version > known ? left : undefined;
  }

  /** Whether somebody else has changed the workout since then: such changes name no phone. */
  hasOthersSince(id: string, version: number): boolean {
    return this.calls.some(({ status, body, workout }) => {
      const isOthers = status === 200 && !(body && 'phone_id' in body);
      return isOthers && workout?.id === id && workout.version > version;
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
      const { status, detail } = error as Refusal;
      this.calls.push({ ...call, status, workout: detail.workout, yours: detail.yours });
      throw error;
    }
  }

  private upload(id: string, payload: WorkoutPayload): StoredWorkout {
    const stored = this.workouts.get(id);
    const { base_version: base, revert_to_plan: revert, phone_id, unlog_ids: _, ...sent } = payload;
    if (!stored) {
      const last = Math.max(base ?? 0, this.deleted.get(id) ?? 0);
      this.begun.delete(id);
      if (sent.status !== 'planned') this.recorders.set(id, phone_id);
      return this.store(id, sent, last + 1, phone_id);
    }
    if (stored.profile_id !== sent.profile_id) refuse(409, 'Тренировка записана в другом дневнике');
    if (base != null) this.refuseWhenChanged(stored, base, phone_id);
    if (sent.status === 'planned' && stored.status === 'done') {
      refuse(409, { code: 'workout_finished', workout: stored });
    }
    if (sent.status === 'planned' && stored.status === 'in_progress' && !revert) return stored;
    if (sent.status === 'planned') this.refuseWhenRecorded(stored, phone_id);
    if (stored.status === 'planned' && sent.status !== 'planned') {
      this.begun.set(id, stored);
      this.recorders.set(id, phone_id);
    }
    const staysDone = stored.status === 'done' && sent.status === 'in_progress';
    const { status, scheduled_on } = staysDone ? stored : sent;
    const isBegunAnew = revert && !staysDone && this.recorders.get(id) === phone_id;
    const isRunning = stored.status !== 'planned' && sent.status === 'in_progress';
    const times = isRunning && !isBegunAnew && timesAfterRunning(stored, sent);
    return this.store(
      id,
      { ...sent, status, scheduled_on, ...times },
      stored.version + 1,
      phone_id,
    );
  }

  private store(
    id: string,
    content: Omit<WorkoutPayload, 'base_version'> | StoredWorkout,
    version: number,
    phoneId?: string,
  ): StoredWorkout {
    this.time += 1;
    const isPlan = content.status === 'planned';
    const before = this.workouts.get(id);
    const workout = {
      ...content,
      ...(isPlan && { started_at: null, finished_at: null, timed_by: null }),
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
    if (phoneId) this.left.set(`${id} ${phoneId}`, stored);
    return stored;
  }
}

/** What the app's client throws for such an answer. */
export function refuse(status: number, detail: unknown): never {
  const message = typeof detail === 'string' ? detail : `API request failed with ${status}`;
  throw Object.assign(new Error(message), { name: 'ApiError', status, detail });
}
