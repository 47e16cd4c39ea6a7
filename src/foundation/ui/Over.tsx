import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

import { Overline } from '@/foundation/ui/Overline';

/** A caption that may take several lines; its text comes in capitals. */
export function Over({ children, style }: { children: ReactNode; style?: StyleProp<TextStyle> }) {
  return (
    <Overline numberOfLines={0} style={[SHRINKS, style]}>
      {children}
    </Overline>
  );
}

const SHRINKS = { flexShrink: 1 };
