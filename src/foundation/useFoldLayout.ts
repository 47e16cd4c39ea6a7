import { useMemo } from 'react';
import { useWindowDimensions } from 'react-native';

import { type FoldLayout, foldLayout } from '@/foundation/windowSize';
import { keyboardTakes } from '@/platform/keyboard';

export function useFoldLayout(): FoldLayout {
  const { width, height } = useWindowDimensions();
  // Another layout would take away the field for which the keyboard has come. That is asked with a
  // new size only: a browser lays out the page before it answers.
  return useMemo(() => foldLayout(width, height + keyboardTakes()), [width, height]);
}
