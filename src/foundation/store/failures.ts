import type { ApiError } from '@/api/errors';

export const NO_CONNECTION = 'Нет связи с сервером. Проверьте интернет и попробуйте ещё раз.';

/** Anything but an `ApiError` means that the server gave no answer. */
export function asApiError(failure: unknown): ApiError | null {
  return failure instanceof Error && failure.name === 'ApiError' ? (failure as ApiError) : null;
}

const GATEWAY_STATUSES = [502, 503, 504];

/** The session service also takes a gateway that cannot reach the server for no answer. */
export function noAnswer(failure: unknown): boolean {
  const refusal = asApiError(failure);
  return !refusal || GATEWAY_STATUSES.includes(refusal.status);
}

export function messageOf(failure: unknown, fallback: string): string {
  return (failure instanceof Error && failure.message) || fallback;
}
