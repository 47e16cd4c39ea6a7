import { typo } from '@/foundation/language/russian';
import { asApiError, messageOf } from '@/foundation/store/failures';
import { REFUSALS } from '@/foundation/store/refusalTexts';

const OWNER_ONLY = 'Это может сделать только владелец дневника.';
export const PROFILE_GONE = 'У вас больше нет доступа к этому дневнику.';
const MEASUREMENT_GONE = 'Замер не найден. Обновите страницу: возможно, его уже нет в дневнике.';
const MEASUREMENT_EDITORS_ONLY =
  'Удалять и возвращать замеры может только владелец или редактор дневника.';

/** For what the server says in its own words. */
export function knownAccessError(failure: unknown): string | null {
  const text = REFUSALS.get(asApiError(failure)?.message ?? '');
  return text ? typo(text) : null;
}

/** `fallback` tells what was not done; `forbidden` who may do it. */
export function accessErrorMessage(
  failure: unknown,
  fallback: string,
  forbidden: string = OWNER_ONLY,
): string {
  const isForbidden = asApiError(failure)?.status === 403;
  return knownAccessError(failure) ?? typo(isForbidden ? forbidden : messageOf(failure, fallback));
}

export function measurementErrorMessage(failure: unknown, fallback: string): string {
  if (asApiError(failure)?.status === 404) return typo(MEASUREMENT_GONE);
  return accessErrorMessage(failure, fallback, MEASUREMENT_EDITORS_ONLY);
}
