import { useMemo } from 'react';
import { useWindowDimensions } from 'react-native';

import { type FoldLayout, foldLayout } from '@/foundation/windowSize';
import { heightLostToKeyboard } from '@/platform/keyboard';

export function useFoldLayout(): FoldLayout {
  const { width, height } = useWindowDimensions();
  // The keyboard's height counts as part of the window, because another layout would take away the
  // field for which the keyboard has come. It is asked for only with a new size, because a browser
  // lays out the page before it answers.
  return useMemo(() => foldLayout(width, height + heightLostToKeyboard()), [width, height]);
}
