import * as fc from 'fast-check';

import { browserTabs } from './browserTabs';
import { playAndShorten } from './shorten';
import { anyStory, play, type Step, type Story } from './story';
import { TypedThings } from './typedThings';

/** Others than always, as in `nothingLost.test.ts`. */
const { STORIES = '300', STEPS = '25', SEED = '1' } = process.env;

const playInTabs = (story: Story) => play(story, browserTabs(new TypedThings()));
const step = (does: string, which = 0, how = 0): Step => ({ does, which, how });
const andTurn = (one: Step): Step[] => [one, step('turnToTab', one.which)];

test('whoever goes from tab to tab loses nothing', async () => {
  const others = Object.keys(new TypedThings().deeds);
  const stories = anyStory(fc, [3, Number(STEPS)], others).map(({ steps, ...story }) => ({
    ...story,
    steps: steps.flatMap(one => (one.how % 3 ? one : andTurn(one))),
  }));
  const isKept = fc.asyncProperty(stories, story => playAndShorten(story, playInTabs));
  await fc.assert(isKept, { numRuns: Number(STORIES), seed: Number(SEED), endOnFailure: true });
}, 3_600_000);

test.each([
  ['plan', 1],
  ['writeNote', 1],
  ['measure', 0],
  ['saveSet', 0],
])('without a signal, each tab knows what waits from the other: %s', async (does, how) => {
  const [first, second, third] = [0, 1, 2].map(which => step(does, which, how)) as [
    Step,
    Step,
    Step,
  ];
  const turnTo = (tab: number) => [step('wait', 2), step('turnToTab', tab)];
  const steps = [first, step('offline'), ...turnTo(1), second, ...turnTo(0), third];
  await playInTabs({ opening: 'nothing', fates: [], steps });
});
