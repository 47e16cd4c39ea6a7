import type { PressableProps } from 'react-native';

const known = new Set<string>();
let rules: CSSStyleSheet | undefined;

/** Browsers know no touch area beyond an element: an unseen box behind its content widens it. */
export function touchReach(hitSlop: PressableProps['hitSlop']): Partial<PressableProps> {
  if (!hitSlop) return {};
  const { top, right, bottom, left } =
    typeof hitSlop === 'number'
      ? { top: hitSlop, right: hitSlop, bottom: hitSlop, left: hitSlop }
      : hitSlop;
  const reach = [top, right, bottom, left].map(side => `${-(side ?? 0)}px`).join(' ');
  if (!known.has(reach)) {
    known.add(reach);
    addRule(`[data-reach="${reach}"]::before{content:"";position:absolute;inset:${reach}}`);
  }
  return { dataSet: { reach } } as Partial<PressableProps>;
}

function addRule(rule: string): void {
  if (!rules) {
    rules = new CSSStyleSheet();
    document.adoptedStyleSheets = [...document.adoptedStyleSheets, rules];
  }
  rules.insertRule(rule);
}
