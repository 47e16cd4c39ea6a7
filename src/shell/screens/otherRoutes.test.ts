import { globSync } from 'node:fs';

import { otherRoutes } from './otherRoutes';

it('names every screen but the first ones', () => {
  const files = globSync('**/*.tsx', { cwd: 'src/routes' }).map(file => `./${file}`);
  const first = files.filter(file => !otherRoutes.includes(file));
  expect(otherRoutes.filter(file => !files.includes(file))).toEqual([]);
  expect(first.sort()).toEqual([
    './(tabs)/_layout.tsx',
    './(tabs)/workout.tsx',
    './_layout.tsx',
    './index.tsx',
    './onboarding/_layout.tsx',
  ]);
});
