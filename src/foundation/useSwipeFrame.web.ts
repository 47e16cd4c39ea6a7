import { type ComponentRef, useCallback, useEffect, useRef } from 'react';
import type { View } from 'react-native';

import { letFingerScroll } from '@/foundation/ui/press/pageRules.web';

/**
 * The frame of a pager, and what it calls when a finger begins to turn its pages. A browser may take
 * the release of a pen that has turned a page for a click on what was under it, so that click is held
 * back. One that a key makes has no `detail`.
 */
export function useSwipeFrame() {
  const frame = useRef<ComponentRef<typeof View>>(null);
  const swiped = useRef(false);
  const markSwipe = useCallback(() => void (swiped.current = true), []);

  useEffect(() => {
    const box = frame.current as unknown as HTMLElement | null;
    const stop = new AbortController();
    const first = { capture: true, signal: stop.signal };
    if (box) letFingerScroll(box);
    box?.addEventListener('pointerdown', () => void (swiped.current = false), first);
    box?.addEventListener(
      'click',
      event => swiped.current && event.detail > 0 && event.stopPropagation(),
      first,
    );
    return () => stop.abort();
  }, []);

  return { frame, markSwipe };
}
