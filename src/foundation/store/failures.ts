import type { ApiError } from '@/api/errors';
import { REFUSALS } from '@/foundation/store/refusalTexts';

export const NO_SIGNAL = 'Нет связи с сервером. Проверьте интернет и попробуйте ещё раз.';

/** Anything but an `ApiError` means that the server gave no answer. */
export function asApiError(failure: unknown): ApiError | null {
  return failure instanceof Error && failure.name === 'ApiError' ? (failure as ApiError) : null;
}

/*
 * Tells for each kind of data which answers count as none and which refusals are final. What is
 * refused for good is dropped or waits for the user; everything else is sent again.
 */

/** Answers of a proxy that could not reach the server. */
const GATEWAY = [502, 503, 504];
/** Signed out, too slow, too busy: the server has not looked at the request itself. */
const NOT_JUDGED = [401, 408, 429];

/** For the session, for which "signed out" is an answer. */
export function noAnswer(failure: unknown): boolean {
  const refusal = asApiError(failure);
  return !refusal || GATEWAY.includes(refusal.status);
}

/** Whether the server has not looked at the request, so that it is sent again. For workouts, of which nothing may get lost. */
export function isRetryable(failure: unknown): boolean {
  return noAnswer(failure) || NOT_JUDGED.includes(asApiError(failure)?.status ?? 0);
}

/** For the small things of a diary, unless their store says otherwise, and for the answers of the questionnaire. */
export const refusedStatus = (status: number): boolean =>
  status >= 400 && status < 500 && !NOT_JUDGED.includes(status);

/** Whether the server has refused the template itself, which is final; an older server may not know the operation. */
export const isTemplateRefused = ({
  status,
  detail,
}: Pick<ApiError, 'status' | 'detail'>): boolean =>
  [400, 403, 413, 422].includes(status) || (status === 404 && detail === 'Template not found');

export const NOT_DONE = 'Не получилось. Попробуйте ещё раз';

/**
 * What the user reads: no answer is no signal, a refusal tells its own reason, and `fallback` is for
 * everything else. `unanswered` is a screen's own text for the first.
 */
export function messageOf(
  failure: unknown,
  fallback: string = NOT_DONE,
  unanswered: string = NO_SIGNAL,
): string {
  const { name, message } = failure instanceof Error ? failure : { name: '', message: '' };
  if (name === 'NetworkError') return unanswered;
  const known = asApiError(failure) && REFUSALS.get(message);
  if (known) return known;
  // The browser and the phone tell of a lost connection in English.
  if (/[а-яё]/i.test(message)) return message;
  // A plain error is a fault of the app itself, except for the one of the phone's own client.
  const isOwnFault = name === 'Error' && !message.startsWith('fetch failed');
  return noAnswer(failure) && !isOwnFault ? unanswered : fallback;
}
