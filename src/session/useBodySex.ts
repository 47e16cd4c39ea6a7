import { type FigureSex, sexOf } from '@/foundation/figure/anatomy';
import { useVandelorix } from '@/session/useVandelorix';

/** The body that the figures of the selected diary show. */
export function useBodySex(): FigureSex {
  return useVandelorix(session => sexOf(session.selectedProfile?.gender));
}
