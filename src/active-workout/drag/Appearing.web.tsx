import { type ComponentProps, useLayoutEffect, useRef, useState } from 'react';
import { View, type ViewInstance } from 'react-native';

import type { Appearing as PhoneAppearing } from '@/active-workout/drag/Appearing';

/** Browsers fade by themselves: the animation library would load its half for this. */
export function Appearing({ ms, style, children }: ComponentProps<typeof PhoneAppearing>) {
  const frame = useRef<ViewInstance>(null);
  const [duration] = useState(ms);
  useLayoutEffect(() => {
    const element: unknown = frame.current;
    if (duration === 0 || !(element instanceof HTMLElement)) return;
    element.animate([{ opacity: 0 }, { opacity: 1 }], { duration, easing: 'ease-out' });
  }, [duration]);
  return (
    <View ref={frame} style={style}>
      {children}
    </View>
  );
}
