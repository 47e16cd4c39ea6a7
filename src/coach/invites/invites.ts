import { dayAndMonth } from '@/foundation/language/days';
import { typo } from '@/foundation/language/russian';
import { originOf } from '@/foundation/originOf';
import { asApiError, messageOf, refusedStatus } from '@/foundation/store/failures';
// oxlint-disable-next-line no-restricted-imports -- The server's address is a setting of the build, as good as a constant.
import { apiBaseUrl } from '@/platform/build';

/** Whom the invitation is for: the athlete of a diary, or a coach. */
export type InviteKind = 'athlete' | 'coach';

/** Where links into the app lead. The port belongs to it: without it a server at home is not found. */
export function webOrigin(baseUrl: string = apiBaseUrl): string {
  return originOf(baseUrl) || baseUrl.replace(/\/+$/, '');
}

export function inviteLink(code: string): string {
  return `${webOrigin()}/join?code=${encodeURIComponent(code.trim())}`;
}

export function inviteShareMessage(kind: InviteKind, code: string): string {
  const lead =
    kind === 'coach' ? 'Подключитесь к моему дневнику в Vandelorix' : 'Ваш дневник в Vandelorix';
  return `${lead}: ${inviteLink(code)}\nКод: ${code}`;
}

export function inviteNote(expiresAt: string | null | undefined): string {
  const ends = new Date(expiresAt ?? Number.NaN);
  if (Number.isNaN(ends.getTime())) return typo('Ссылка и код срабатывают один раз.');
  return typo(`Ссылка и код действуют до ${dayAndMonth(ends, ' ')} и срабатывают один раз.`);
}

const UNKNOWN_CODE = 'Invite code not found or expired';
export const CODE_EXPIRED = 'Код не найден или истёк. Попросите прислать новый.';

export const isUnknownCode = (failure: unknown): boolean =>
  asApiError(failure)?.message === UNKNOWN_CODE;

/** Texts for the user by the server's message, which must match exactly. */
const REFUSALS = new Map([
  [UNKNOWN_CODE, CODE_EXPIRED],
  [
    'This invite is for your own profile',
    'Это код к вашему дневнику. Его нужно отправить тренеру.',
  ],
  [
    'This account already has a self athlete profile',
    'Этот код для нового спортсмена, а у вас уже есть дневник. Если вы тренер, попросите спортсмена прислать приглашение из «Ещё» → «Мой тренер». Если код прислал ваш тренер, отправьте ему свой код оттуда же.',
  ],
  ['This athlete profile is already claimed', 'Этот код уже использован другим аккаунтом.'],
]);

export function redeemErrorMessage(failure: unknown): string {
  const refusal = REFUSALS.get(failure instanceof Error ? failure.message : '');
  if (refusal) return typo(refusal);
  const isRefused = refusedStatus(asApiError(failure)?.status ?? 0);
  const next = isRefused ? 'Проверьте код.' : 'Попробуйте ещё раз.';
  return typo(messageOf(failure, `Не удалось подключиться. ${next}`));
}
