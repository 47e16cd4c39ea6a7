import { StyleSheet, type TextProps } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** For browsers: the first level is that of the page's title. */
export const SECTION_HEADING_PROPS = { 'aria-level': 2 };

/** A caption in small capitals. */
export function Overline({ style, ...rest }: TextProps) {
  const { ink } = useTheme();
  const level = rest.accessibilityRole === 'header' && SECTION_HEADING_PROPS;
  return <Text numberOfLines={1} {...level} {...rest} style={[overline, ink.muted, style]} />;
}

/** For sets of styles; elsewhere use the component. */
export const { overline } = StyleSheet.create({
  overline: { ...face('bold', 12), letterSpacing: 0.6, textTransform: 'uppercase' },
});
