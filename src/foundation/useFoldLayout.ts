import { useMemo } from 'react';
import { useWindowDimensions } from 'react-native';

import { type FoldLayout, foldLayout } from '@/foundation/windowSize';
import { keyboardTakes } from '@/platform/keyboard';

export function useFoldLayout(): FoldLayout {
  const { width, height: visible } = useWindowDimensions();
  // Another layout would take away the field for which the keyboard has come.
  const height = visible + keyboardTakes();
  return useMemo(() => foldLayout(width, height), [width, height]);
}
