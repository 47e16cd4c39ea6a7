import { useEffect, useState } from 'react';

import { onKeyboardHide, onKeyboardShow } from '@/platform/keyboard';

export function useKeyboardShown(): boolean {
  const [shown, setShown] = useState(false);
  useEffect(() => {
    const stops = [onKeyboardShow(() => setShown(true)), onKeyboardHide(() => setShown(false))];
    return () => stops.forEach(stop => stop());
  }, []);
  return shown;
}
