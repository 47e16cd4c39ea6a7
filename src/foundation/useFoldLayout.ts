import { useMemo } from 'react';
import { useWindowDimensions } from 'react-native';

import { type FoldLayout, foldLayout } from '@/foundation/windowSize';

export function useFoldLayout(): FoldLayout {
  const { width, height } = useWindowDimensions();
  return useMemo(() => foldLayout(width, height), [width, height]);
}
