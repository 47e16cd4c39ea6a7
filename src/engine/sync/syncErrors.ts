import type { ApiError } from '@/api/errors';
import { asApiError, isRetryable } from '@/foundation/store/failures';
import type { FailureClass, SyncFailure, WorkoutConflict } from '@/records/workoutTypes';

const MAX_ATTEMPTS = 3;

export function classify(error: unknown): FailureClass {
  const refusal = asApiError(error);
  if (!refusal || isRetryable(error)) return { kind: 'network' };
  return { kind: 'refused', permanent: refusal.status < 500, message: describe(refusal) };
}

/** How some servers tell which field they refuse. */
interface Problem {
  msg?: string;
  loc?: (string | number)[];
}

export function describe({ status, detail }: Pick<ApiError, 'status' | 'detail'>): string {
  // A proxy in front of the server refuses with a web page, whose source tells the user nothing.
  if (typeof detail === 'string' && /^\s*[^\s<]/.test(detail)) return detail;
  const [first] = Array.isArray(detail) ? (detail as (Problem | null)[]) : [];
  if (first?.msg) {
    const field = Array.isArray(first.loc) ? first.loc.at(-1) : null;
    return `Сервер не принял данные${field == null ? '' : ` (${field})`}: ${first.msg}`;
  }
  return `${status >= 500 ? 'Ошибка на сервере' : 'Сервер не принял данные'} (${status})`;
}

export function conflictOf(error: unknown): WorkoutConflict | null {
  const refusal = asApiError(error);
  if (refusal?.status !== 409) return null;
  const detail = refusal.detail as Partial<WorkoutConflict> | null;
  return typeof detail?.code === 'string' && detail.workout ? (detail as WorkoutConflict) : null;
}

export function nextFailure(
  previous: SyncFailure | null | undefined,
  refusal: Extract<FailureClass, { kind: 'refused' }>,
): SyncFailure {
  const attempts = (previous?.attempts ?? 0) + 1;
  return {
    attempts,
    message: refusal.message,
    parked: refusal.permanent || attempts >= MAX_ATTEMPTS,
  };
}
