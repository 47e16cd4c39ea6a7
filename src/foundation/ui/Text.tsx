import { type ComponentProps, createContext, type ReactNode, useContext } from 'react';
import { Text as PlatformText } from 'react-native';

import { FittingText } from '@/foundation/ui/text/FittingText';
import { LiveText } from '@/foundation/ui/text/LiveText';
import { renderPlainText } from '@/foundation/ui/text/renderPlainText';
import { translatableChildren } from '@/foundation/ui/text/translatableChildren';
import { type ScaledTextProps, useScaledText } from '@/foundation/ui/text/useScaledText';

export type TextProps = Omit<ComponentProps<typeof PlatformText>, keyof ScaledTextProps> &
  ScaledTextProps;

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
  const plain = isPlain(children);
  const words = translatableChildren(children, plain);
  if (!nested && plain && !rest.adjustsFontSizeToFit && !rest.accessibilityLiveRegion) {
    return renderPlainText({ ...rest, ...scaled, children: words });
  }
  const Words = rest.adjustsFontSizeToFit
    ? FittingText
    : rest.accessibilityLiveRegion
      ? LiveText
      : PlatformText;
  return (
    <Words {...rest} {...scaled}>
      {nested || plain ? words : <InsideText value>{words}</InsideText>}
    </Words>
  );
}

/** Most texts hold only words: they need no mark for texts inside them. */
function isPlain(node: ReactNode): boolean {
  return Array.isArray(node) ? node.every(isPlain) : typeof node !== 'object' || node === null;
}
