import * as fc from 'fast-check';

import { DEED_NAMES, OPENING_NAMES, play } from '@/engine/simulation/storyService';

/** STORIES=1000000 plays a million; SEED plays the same ones again. */
const stories = Number(process.env.STORIES ?? 1500);
const seed = process.env.SEED ? Number(process.env.SEED) : undefined;

const aStep = fc.record({ does: fc.constantFrom(...DEED_NAMES), which: fc.nat(7), how: fc.nat(7) });
const aFate = fc.constantFrom('fine', 'slow', 'lost', 'reply lost', 'server error');
const aStory = fc.record({
  opening: fc.constantFrom(...OPENING_NAMES),
  steps: fc.array(aStep, { maxLength: 30, size: 'max' }),
  fates: fc.array(aFate, { maxLength: 12, size: 'max' }),
});

test(
  'whatever the user saw accepted reaches the server once',
  async () => {
    const isTold = fc.asyncProperty(aStory, async story => void (await play(story)));
    await fc.assert(isTold, { numRuns: stories, seed });
  },
  60_000 + stories * 20,
);
