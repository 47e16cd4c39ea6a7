import type { ComponentProps } from 'react';
import { TextInput as PlatformTextInput } from 'react-native';

import { selectionColor } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { selectOnFocus } from '@/foundation/ui/text/selectOnFocus';
import { type ScaledTextProps, useScaledText } from '@/foundation/ui/text/useScaledText';

export type TextInputProps = Omit<ComponentProps<typeof PlatformTextInput>, keyof ScaledTextProps> &
  ScaledTextProps;

export function TextInput({
  scaleRole,
  maxFontSizeMultiplier,
  allowFontScaling,
  style,
  selectTextOnFocus,
  autoFocus,
  onFocus,
  ...rest
}: TextInputProps) {
  const { colors, themeName } = useTheme();
  const scaled = useScaledText(
    { scaleRole, maxFontSizeMultiplier, allowFontScaling, style },
    false,
  );
  return (
    <PlatformTextInput
      placeholderTextColor={colors.faint}
      selectionColor={selectionColor(colors)}
      selectionHandleColor={colors.accent}
      cursorColor={colors.accent}
      keyboardAppearance={themeName}
      {...rest}
      {...selectOnFocus({ selectTextOnFocus, autoFocus, onFocus })}
      {...scaled}
    />
  );
}
