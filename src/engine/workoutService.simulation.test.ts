import * as fc from 'fast-check';

import { anyStory, play } from '@/engine/simulation/storyService';

/** STORIES=1000000 plays a million; SEED plays the same ones again. */
const stories = Number(process.env.STORIES ?? 1000);
const seed = process.env.SEED ? Number(process.env.SEED) : undefined;

test(
  'whatever the user saw accepted reaches the server once',
  async () => {
    const isKept = fc.asyncProperty(anyStory(fc, Number(process.env.MAX ?? 30)), async story => {
      await play(story);
    });
    await fc.assert(isKept, { numRuns: stories, seed });
  },
  60_000 + stories * 200,
);
