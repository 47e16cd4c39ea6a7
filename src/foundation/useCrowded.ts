import { useWindowDimensions } from 'react-native';

import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';

/** Points of text in its ordinary size: what the smallest phones hold. */
const FEWEST = 320;

/** Whether enlarged words need the whole width: in the large layout, and on a small phone before it. */
export function useCrowded(): boolean {
  const large = useLargeText();
  const scale = useTextScale();
  return useWindowDimensions().width / scale <= FEWEST || large;
}
