import type { Page } from 'playwright-core';

type Point = [x: number, y: number];

/** Moves a finger over the screen: what follows a finger doesn't follow the mouse. */
export async function swipe(page: Page, from: Point, to: Point): Promise<void> {
  const screen = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: Point[]) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map(([x, y]) => ({ x, y })),
    });
  await touch('touchStart', from);
  for (let step = 1; step <= 10; step++) {
    const share = step / 10;
    await touch('touchMove', [
      from[0] + (to[0] - from[0]) * share,
      from[1] + (to[1] - from[1]) * share,
    ]);
    await page.waitForTimeout(16);
  }
  await touch('touchEnd');
  await screen.detach();
}
