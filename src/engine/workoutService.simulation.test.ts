import * as fc from 'fast-check';

import { DEED_NAMES, play } from '@/engine/simulation/storyService';

/** STORIES=1000000 plays a million; SEED repeats a run. */
const stories = Number(process.env.STORIES ?? 1500);
const seed = process.env.SEED ? Number(process.env.SEED) : undefined;

const anyStory = fc.record({
  steps: fc.array(
    fc.record({ does: fc.constantFrom(...DEED_NAMES), which: fc.nat(7), how: fc.nat(7) }),
    { maxLength: 30, size: 'max' },
  ),
  fates: fc.array(
    fc.constantFrom(
      'fine' as const,
      'slow' as const,
      'lost' as const,
      'reply lost' as const,
      'server error' as const,
    ),
    { maxLength: 12, size: 'max' },
  ),
});

test(
  'whatever the user saw accepted reaches the server once',
  async () => {
    await fc.assert(
      fc.asyncProperty(anyStory, async story => void (await play(story))),
      { numRuns: stories, seed },
    );
  },
  60_000 + stories * 20,
);
