import type { ReactElement } from 'react';

import type { WordsProps } from '@/foundation/ui/text/useWords';
import { useText } from '@/platform/browser/Text';

import { FittingText } from './FittingText.web';
import { LiveText } from './LiveText.web';

/** Draws the words. Those that are to fit their place or to be heard need a component of their own. */
export function useWords(props: WordsProps): ReactElement {
  const draw = useText(props.ref);
  if (props.adjustsFontSizeToFit) return <FittingText {...props} />;
  return props.accessibilityLiveRegion ? <LiveText {...props} /> : draw(props);
}
