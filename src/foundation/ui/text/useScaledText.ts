import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import {
  bolderFamily,
  MAX_PLATFORM_SCALE,
  roleFor,
  scaleTextMetrics,
  type TextRole,
  textScale,
} from '@/foundation/settings/textScale';
import { useTextScaleInputs } from '@/foundation/settings/useA11y';

export interface ScaledTextProps {
  /** What the text is for; it decides how far the text may grow. */
  scaleRole?: TextRole;
  maxFontSizeMultiplier?: number;
  /** False fixes the size. */
  allowFontScaling?: boolean;
  style?: StyleProp<TextStyle>;
}

type PlatformTextProps = Omit<ScaledTextProps, 'scaleRole'>;

/** The app scales its texts itself; the platform's own scaling is left on only where it changes nothing. */
export function useScaledText(
  { scaleRole, maxFontSizeMultiplier, allowFontScaling, style }: ScaledTextProps,
  nested: boolean,
): PlatformTextProps {
  const { system, boost, bold } = useTextScaleInputs();
  if (allowFontScaling === false) return { allowFontScaling, style };

  const untouched = {
    allowFontScaling,
    maxFontSizeMultiplier: maxFontSizeMultiplier ?? MAX_PLATFORM_SCALE,
    style,
  };
  if (system * boost === 1 && !bold) return untouched;

  const { fontSize, lineHeight, fontFamily } = StyleSheet.flatten(style) ?? {};
  const role = roleFor(fontSize, scaleRole);
  const scale = textScale(system, boost, role, maxFontSizeMultiplier);
  const family = bold ? bolderFamily(fontFamily) : fontFamily;
  if (scale === 1 && family === fontFamily) return untouched;

  return {
    allowFontScaling: false,
    style: [
      style,
      scale !== 1 && scaleTextMetrics({ fontSize, lineHeight }, scale, nested),
      family !== fontFamily && { fontFamily: family },
    ],
  };
}
