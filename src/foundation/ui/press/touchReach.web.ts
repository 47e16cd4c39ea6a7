import type { PressableProps } from 'react-native';

import { addCssRule } from './pageRules.web';

type Reach = Pick<PressableProps, 'hitSlop'>;

/** Browsers know no touch area beyond an element: an unseen box behind its content widens it. */
export function touchReach(hitSlop: Reach['hitSlop']): Reach {
  if (!hitSlop) return {};
  const { top, right, bottom, left } =
    typeof hitSlop === 'number'
      ? { top: hitSlop, right: hitSlop, bottom: hitSlop, left: hitSlop }
      : hitSlop;
  const reach = [top, right, bottom, left].map(side => `${-(side ?? 0)}px`).join(' ');
  addCssRule(`[data-reach="${reach}"]::before{content:"";position:absolute;inset:${reach}}`);
  return { dataSet: { reach } } as Reach;
}
