import { useEffect } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { afterFirstDrawing, endFirstDrawing } from '@/platform/firstDrawing';
import { loadOtherScreens } from '@/shell/screens/otherScreensService';

/** Gets ready what the first tap will need, while nobody waits: a phone runs the code of a screen only when it opens. */
export function ScreensAhead() {
  const ready = useWorkout(store => store.ready);
  const catalog = useWorkout(store => store.catalog);
  useEffect(() => {
    // The first frame after this shows the screen, the next one is free.
    if (ready) requestAnimationFrame(() => requestAnimationFrame(endFirstDrawing));
  }, [ready]);
  useEffect(() => {
    if (!ready) return undefined;
    let isOver = false;
    const getReady = async () => {
      const { FIRST_NEEDED } = await loadOtherScreens();
      for (const step of FIRST_NEEDED) {
        await new Promise(go => atRest(go));
        if (isOver) return;
        step(catalog);
      }
    };
    const callOff = afterFirstDrawing(() => void getReady());
    return () => {
      isOver = true;
      callOff();
    };
  }, [ready, catalog]);
  return null;
}

/** Safari has no idle moments to tell of. */
const atRest: (go: (value: unknown) => void) => unknown =
  globalThis.requestIdleCallback ?? (go => setTimeout(go, 100));
