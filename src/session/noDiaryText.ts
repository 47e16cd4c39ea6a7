import { typo } from '@/foundation/language/russian';
import { NO_SIGNAL } from '@/foundation/store/failures';
import type { SessionState } from '@/session/sessionTypes';

const UNREACHED = typo('Нет связи с сервером. Дневник откроется, как только она появится.');

/** What a screen says while no diary is open. */
export function noDiaryText({ loading, token, session, error }: SessionState): string {
  if (loading) return 'Загрузка профиля…';
  // It opens by itself then; any other failure has its own reason.
  if (token && !session) return error && error !== NO_SIGNAL ? error : UNREACHED;
  return 'Выберите профиль во вкладке «Ещё»';
}
