import * as fc from 'fast-check';

import { KNOWN_STORIES, play } from './story';
import { anySetStory, anySharedStory, playShared } from './twoPhones';

test('with two phones, neither replaces what was typed on the other and it had not seen', async () => {
  const isKept = fc.asyncProperty(anySharedStory(fc), playShared);
  await fc.assert(isKept, { numRuns: 1000, seed: 1 });
});

test('nothing wins by a fast clock, or because the app has filled it in', async () => {
  await fc.assert(fc.asyncProperty(anySetStory(fc), playShared), { numRuns: 200, seed: 1 });
});

/** `nothingLost.test.ts` plays many more, with everything else that people type. */
test.each(KNOWN_STORIES)('%s, and the app ends at any moment', async (_, opening, steps) => {
  for (const [at, last] of steps.entries()) {
    for (let dies = 0; dies < 8; dies += 1) {
      for (const away of [false, true, 'as the athlete'] as const) {
        await play({ opening, steps: steps.with(at, { ...last, dies, away }), fates: [] });
      }
    }
  }
});
