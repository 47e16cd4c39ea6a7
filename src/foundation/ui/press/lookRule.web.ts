import type { PressAreaProps } from '@/foundation/ui/press/usePressArea';

import { needRule } from './sheetRules.web';

/** The value of `data-pressed` that gives an element this look. */
export function lookRule(look: NonNullable<PressAreaProps['whilePressed']>): string {
  const css =
    'opacity' in look ? `opacity:${look.opacity}` : `background-color:${look.backgroundColor}`;
  needRule(`[data-pressed="${css}"]{${css}!important}`);
  return css;
}
