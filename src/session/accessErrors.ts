import { typo } from '@/foundation/language/russian';
import { asApiError, NO_SIGNAL } from '@/foundation/store/failures';

const OWNER_ONLY = 'Это может сделать только владелец дневника.';
export const PROFILE_GONE = 'У вас больше нет доступа к этому дневнику.';
const MEASUREMENT_GONE = 'Замер не найден. Обновите страницу: возможно, его уже нет в дневнике.';
const MEASUREMENT_EDITORS_ONLY =
  'Удалять и возвращать замеры может только владелец или редактор дневника.';

/** Texts for the user by the server's message, which must match exactly. */
const KNOWN = new Map(
  Object.entries({
    'You already have access to this profile':
      'У вас уже есть доступ к этому дневнику. Код не нужен.',
    "Cannot remove the athlete's access to their own profile":
      'Спортсмена нельзя отключить от его собственного дневника.',
    'Cannot remove the last owner of a profile':
      'Это единственный владелец дневника, его доступ убрать нельзя.',
    'Cannot remove your own access': 'Свой доступ убрать нельзя.',
    'Cannot leave your own profile': 'От своего дневника отключиться нельзя.',
    'You are the last owner of this profile and cannot leave it':
      'Вы единственный владелец этого дневника, отключиться нельзя: тогда он останется без владельца. Его можно убрать в архив.',
    'Cannot archive your own profile': 'Свой дневник в архив не убирается.',
    'Only the profile owner can change the week goal':
      'Цель недели меняет только владелец дневника.',
    'Only the author can archive a custom exercise':
      'Убрать упражнение в архив может только его автор.',
    'Service accounts cannot redeem invites': 'Этот аккаунт не может подключаться по коду.',
  }),
);

export function knownAccessError(failure: unknown): string | null {
  const text = KNOWN.get(asApiError(failure)?.message ?? '');
  return text ? typo(text) : null;
}

/** `fallback` tells what was not done; `forbidden` who may do it. */
export function accessErrorMessage(
  failure: unknown,
  fallback: string,
  forbidden: string = OWNER_ONLY,
): string {
  const refusal = asApiError(failure);
  if (!refusal) return typo(NO_SIGNAL);
  return knownAccessError(refusal) ?? typo(refusal.status === 403 ? forbidden : fallback);
}

export function measurementErrorMessage(failure: unknown, fallback: string): string {
  if (asApiError(failure)?.status === 404) return typo(MEASUREMENT_GONE);
  return accessErrorMessage(failure, fallback, MEASUREMENT_EDITORS_ONLY);
}
