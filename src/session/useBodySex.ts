import type { FigureSex } from '@/foundation/figure/anatomy';
import { useVandelorix } from '@/session/useVandelorix';

/** The body that the figures of the selected diary show. */
export function useBodySex(): FigureSex {
  const gender = useVandelorix(session => session.selectedProfile?.gender);
  return gender === 'female' ? 'female' : 'male';
}
