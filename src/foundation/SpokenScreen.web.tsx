import { useSegments } from 'expo-router';
import { useEffect } from 'react';

import { announce } from '@/platform/accessibility';

/** The time until the new screen is drawn and the old one is hidden. */
const COMING_MS = 500;

/** Says the name of a screen that has taken the place of the pressed control: a browser keeps silent. */
export function SpokenScreen() {
  const screen = useSegments().join('/');
  useEffect(() => {
    const timer = setTimeout(() => {
      if (document.activeElement !== document.body) return;
      const titles = [...document.querySelectorAll('h1')];
      const title = titles.find(shown => shown.checkVisibility({ visibilityProperty: true }));
      if (title) announce(title.innerText);
    }, COMING_MS);
    return () => clearTimeout(timer);
  }, [screen]);
  return null;
}
