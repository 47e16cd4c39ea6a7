import { fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { Text } from '@/foundation/ui/Text';

const show = (words: string) => (
  <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.8} style={{ fontSize: 20 }}>
    {words}
  </Text>
);

/** The phone has shrunk the text to this size. */
const shrinkTo = (words: string, size: number) =>
  fireEvent(screen.getByText(words), 'textLayout', {
    nativeEvent: { lines: [{ capHeight: 0.72 * size }] },
  });

const look = (words: string) => {
  const { adjustsFontSizeToFit, style } = screen.getByText(words).props;
  return [adjustsFontSizeToFit, StyleSheet.flatten(style).fontSize];
};

test('a text shrinks no further than it may, and another one in its place begins anew', async () => {
  const { rerender } = await render(show('12 450 кг'));
  await shrinkTo('12 450 кг', 16.3);
  expect(look('12 450 кг')).toEqual([true, 20]);
  await rerender(show('12 450 кг за неделю'));
  await shrinkTo('12 450 кг за неделю', 9);
  expect(look('12 450 кг за неделю')).toEqual([false, 16]);
  await rerender(show('980 кг'));
  expect(look('980 кг')).toEqual([true, 20]);
});
