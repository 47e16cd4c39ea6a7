import type { FigureSex } from '@/body/anatomy';
import { useVandelorix } from '@/session/useVandelorix';

/** The body that the figures of the selected diary show. */
export function useBodySex(): FigureSex {
  const gender = useVandelorix(session => session.selectedProfile?.gender);
  return gender === 'female' ? 'female' : 'male';
}
