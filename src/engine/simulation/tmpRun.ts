import * as fc from 'fast-check';
import { DEED_NAMES, OPENING_NAMES, play } from '@/engine/simulation/storyService';
const runs = Number(process.env.STORIES ?? 2000);
const seed = process.env.SEED ? Number(process.env.SEED) : undefined;
const anyStory = fc.record({
  opening: fc.constantFrom(...OPENING_NAMES),
  steps: fc.array(
    fc.record({
      does: fc.constantFrom(
        ...DEED_NAMES.filter(n => !(process.env.WITHOUT ?? '').split(',').includes(n)),
      ),
      which: fc.nat(7),
      how: fc.nat(7),
    }),
    { maxLength: 30, size: 'max' },
  ),
  fates: fc.array(fc.constantFrom('fine', 'slow', 'lost', 'reply lost', 'server error'), {
    maxLength: 12,
    size: 'max',
  }),
});
async function main() {
  const t = Date.now();
  let n = 0;
  try {
    await fc.assert(
      fc.asyncProperty(anyStory, async story => {
        n += 1;
        await play(story as never);
      }),
      { numRuns: runs, seed },
    );
    console.log('fine');
  } catch (e: any) {
    const ce = /Counterexample: \[(.*)\]\n/.exec(e.message);
    const s = JSON.parse(ce![1]!);
    console.log(e.message.split('\n')[1]);
    console.log('opening', s.opening);
    console.log(s.steps.map((x: any) => `${x.does} ${x.which} ${x.how}`).join('\n'));
    console.log('fates', s.fates.join(', '));
    const c = e.cause;
    console.log(/On the|Still|server holds/.test(String(c)) ? String(c) : (c?.stack ?? c));
  }
  console.log('ms/story', (Date.now() - t) / n, 'runs', n);
}
void main();
