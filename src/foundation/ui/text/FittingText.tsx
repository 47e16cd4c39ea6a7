import { type ComponentProps, isValidElement, type ReactNode, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions } from 'react-native';

/** How high a capital letter of the typeface is, as a share of the font size. */
const CAPITAL = 0.72;

/**
 * The phone shrinks a text to its place, but it ignores the least size that it is given: a long text
 * would get too small to read. Such a text keeps its least size and is cut.
 */
export function FittingText({
  minimumFontScale = 0.5,
  style,
  children,
  ...rest
}: ComponentProps<typeof Text>) {
  const { width } = useWindowDimensions();
  const { fontSize = 14 } = StyleSheet.flatten(style) ?? {};
  const least = fontSize * minimumFontScale;
  // A clock that goes on changes its letters, but not their number.
  const shown = `${width} ${fontSize} ${lettersIn(children)}`;
  const [tooLong, setTooLong] = useState('');
  const isCut = tooLong === shown || minimumFontScale >= 1;
  return (
    <Text
      {...rest}
      adjustsFontSizeToFit={!isCut}
      style={isCut ? [style, { fontSize: least }] : style}
      onTextLayout={({ nativeEvent }) => {
        const { capHeight = fontSize } = nativeEvent.lines[0] ?? {};
        // The phone shrinks by whole pixels, and half a point is more than one.
        if (!isCut && capHeight / CAPITAL < least - 0.5) setTooLong(shown);
      }}
    >
      {children}
    </Text>
  );
}

function lettersIn(node: ReactNode): number {
  if (Array.isArray(node)) return node.reduce((sum, part) => sum + lettersIn(part), 0);
  if (isValidElement<{ children?: ReactNode }>(node)) return lettersIn(node.props.children);
  return typeof node === 'string' || typeof node === 'number' ? String(node).length : 0;
}
