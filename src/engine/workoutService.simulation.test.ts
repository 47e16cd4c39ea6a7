import * as fc from 'fast-check';

import { anyStory, KNOWN_STORIES, play } from '@/engine/simulation/storyService';

/** STORIES=1000000 plays a million, STEPS=120 longer ones; SEED plays the same ones again. */
const { STORIES, STEPS, SEED } = process.env;
const seed = SEED ? Number(SEED) : undefined;

test.each([
  ['many short stories', Number(STORIES ?? 700), Number(STEPS ?? 30)],
  ['some long ones', STORIES ? 0 : 150, 120],
])(
  'whatever the user saw accepted reaches the server once: %s',
  async (_, numRuns, maxLength) => {
    const isKept = fc.asyncProperty(anyStory(fc, maxLength), async story => {
      await play(story);
    });
    await fc.assert(isKept, { numRuns, seed });
  },
  60_000 + Number(STORIES ?? 1000) * 200,
);

test.each(Object.entries(KNOWN_STORIES))('%s, and the app ends at any moment', async (_, story) => {
  for (const [at, last] of story.steps.entries()) {
    for (let dies = 0; dies < 8; dies += 1) {
      for (const away of [false, true]) {
        await play({ ...story, steps: story.steps.with(at, { ...last, dies, away }), fates: [] });
      }
    }
  }
});
