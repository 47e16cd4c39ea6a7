import { typo } from '@/foundation/language/russian';
import type { SessionState } from '@/session/sessionTypes';

const UNREACHED = typo('Нет связи с сервером. Дневник откроется, как только она появится.');

/** What a screen says while no diary is open. */
export function noDiaryText({ loading, token, session }: SessionState): string {
  if (loading) return 'Загрузка профиля…';
  if (token && !session) return UNREACHED;
  return 'Выберите профиль во вкладке «Ещё»';
}
