import { useWindowDimensions } from 'react-native';

import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';

/** The width of the smallest phones, in points of text in its ordinary size. */
const MIN_WIDTH = 320;

/** Whether words need the whole width: in the large layout, and before it where a small phone has no more room. */
export function useIsCrowded(): boolean {
  const large = useLargeText();
  const scale = useTextScale();
  return useWindowDimensions().width / scale <= MIN_WIDTH || large;
}
