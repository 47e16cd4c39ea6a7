import { useId } from 'react';

/**
 * An id for a gradient, a clip or a pattern, which must be the only one of its name in the whole
 * page.
 */
export function useSvgId(prefix: string): string {
  return prefix + useId().replace(/[^A-Za-z0-9]/g, '');
}
