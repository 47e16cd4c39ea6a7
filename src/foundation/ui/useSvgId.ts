import { useId } from 'react';

/** For gradients, clips and patterns: their ids are one name space for the whole page. */
export function useSvgId(prefix: string): string {
  return prefix + useId().replace(/[^A-Za-z0-9]/g, '');
}
