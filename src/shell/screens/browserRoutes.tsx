import { type ComponentType, useEffect, useState } from 'react';

import { otherRoutes } from './otherRoutes';
import { loadOtherScreens } from './otherScreensService';
import { ScreenComing } from './ScreenComing';

type Route = { default: ComponentType };

/** The home and the frames around every screen. */
const FIRST: Record<string, () => Route> = {
  './_layout.tsx': () => require('../../routes/_layout'),
  './index.tsx': () => require('../../routes/index'),
  './(tabs)/_layout.tsx': () => require('../../routes/(tabs)/_layout'),
  './(tabs)/workout.tsx': () => require('../../routes/(tabs)/workout'),
  './onboarding/_layout.tsx': () => require('../../routes/onboarding/_layout'),
};

let find: ((file: string) => ComponentType | undefined) | undefined;

function fetched(file: string): ComponentType {
  return function FetchedScreen(props) {
    const [Screen, setScreen] = useState(() => find?.(file));
    useEffect(() => {
      if (!Screen) void loadOtherScreens().then(({ screenIn }) => setScreen(() => screenIn(file)));
    }, [Screen]);
    return Screen ? <Screen {...props} /> : <ScreenComing />;
  };
}

function routeIn(file: string): Route {
  const first = FIRST[file];
  if (first) return first();
  const Screen = find?.(file);
  if (Screen) return { default: Screen };
  void loadOtherScreens().then(({ screenIn }) => (find = screenIn));
  return { default: fetched(file) };
}

/**
 * Stands in browsers for the router's own list of screens: a later start of the app reads, unpacks
 * and checks a script of half the size, and the other screens follow once the home stands.
 */
export const ctx = Object.assign(routeIn, {
  keys: () => [...Object.keys(FIRST), ...otherRoutes].sort(),
});
