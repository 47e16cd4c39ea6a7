import { createContext, type ReactNode, useContext } from 'react';

import { type ScaledTextProps, useScaledText } from '@/foundation/ui/text/useScaledText';
import { useWords, type WordsProps } from '@/foundation/ui/text/useWords';

export type TextProps = Omit<WordsProps, keyof ScaledTextProps> & ScaledTextProps;

const InsideText = createContext(false);

export function Text({
  scaleRole,
  maxFontSizeMultiplier,
  allowFontScaling,
  style,
  children,
  ...rest
}: TextProps) {
  const nested = useContext(InsideText);
  const scaled = useScaledText(
    { scaleRole, maxFontSizeMultiplier, allowFontScaling, style },
    nested,
  );
  return useWords({
    ...rest,
    ...scaled,
    children: nested || isPlain(children) ? children : <InsideText value>{children}</InsideText>,
  });
}

/** Most texts hold only words: they need no mark for texts inside them. */
function isPlain(node: ReactNode): boolean {
  return Array.isArray(node) ? node.every(isPlain) : typeof node !== 'object' || node === null;
}
