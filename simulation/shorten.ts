import type { Story } from './story';

/**
 * Plays a story, and tells a wrong one with the fewest steps that still go wrong. fast-check looks for
 * them for hours, so it is asked to end at the first failure.
 */
export async function playAndShorten(story: Story, play: (story: Story) => Promise<unknown>) {
  const failureOf = (one: Story) =>
    play(one).then(
      () => null,
      (error: Error) => error,
    );
  let failure = await failureOf(story);
  if (!failure) return;
  let short = story;
  async function isWrongWith(change: Partial<Story>): Promise<boolean> {
    const next = { ...short, ...change };
    if (JSON.stringify(next) === JSON.stringify(short)) return false;
    const found = await failureOf(next);
    if (found) [short, failure] = [next, found];
    return found !== null;
  }
  for (let before: Story | null = null; before !== short;) {
    before = short;
    await isWrongWith({ fates: [] });
    for (let size = short.steps.length; size > 0; size >>= 1) {
      for (let at = 0; at < short.steps.length;) {
        const { steps } = short;
        if (await isWrongWith({ steps: steps.toSpliced(at, size) })) continue;
        const calm = steps.slice(at, at + size).map(step => ({ ...step, dies: null, away: false }));
        await isWrongWith({ steps: steps.toSpliced(at, size, ...calm) });
        at += size;
      }
    }
  }
  throw new Error(`${failure.message}\n${JSON.stringify(short)}`, { cause: failure });
}
