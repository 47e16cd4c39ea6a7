import type { ComponentProps } from 'react';
import { useWindowDimensions, View } from 'react-native';

import type { AboveKeyboard as PhoneControl } from '@/foundation/ui/AboveKeyboard';

/** Most browsers make the page lower for their keyboard; Safari's lies over the foot of the page. */
export function AboveKeyboard({ spare = 0, style, ...rest }: ComponentProps<typeof PhoneControl>) {
  // Draws it again when a keyboard has come or gone.
  useWindowDimensions();
  const covered = coveredFoot() - spare;
  return <View {...rest} style={[style, covered > 0 && { paddingBottom: covered }]} />;
}

function coveredFoot(): number {
  const { visualViewport: view } = window;
  // A page that is zoomed in shows only a part of itself also without a keyboard.
  if (!view || view.scale > 1) return 0;
  return Math.round(document.documentElement.clientHeight - view.offsetTop - view.height);
}
