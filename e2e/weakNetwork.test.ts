import { readFileSync } from 'node:fs';

import type { Page, Request } from 'playwright-core';

import { button, untilStoredOnPhone, logInAs, openSection, openStage, until } from './stage';

const stage = openStage({ demo: true });

/** One bar of signal in a cellar. */
const WEAK = { offline: false, latency: 1000, downloadThroughput: 35_000, uploadThroughput: 4_000 };

/** Gives the function that brings the signal back. */
async function weaken(page: Page) {
  const browser = await page.context().newCDPSession(page);
  await browser.send('Network.enable');
  await browser.send('Network.emulateNetworkConditions', WEAK);
  return () => browser.detach();
}

test('an athlete’s workouts come before the photos of all, which are fetched once', async () => {
  stage.app.server.db.run(
    "UPDATE profiles SET photo = ?, photo_type = 'image/png', photo_version = 1",
    readFileSync('docs/app.png'),
  );
  const page = await stage.newPerson();
  const photos = { asked: [] as string[], come: [] as string[] };
  const note = (list: string[]) => (request: Request) => {
    const diary = /([^/]+)\/photo$/.exec(request.url())?.[1];
    if (diary) list.push(diary);
  };
  page.on('request', note(photos.asked));
  page.on('requestfinished', note(photos.come));
  await logInAs(page, 'viktor');
  await page.waitForURL('**/workout');

  const regainSignal = await weaken(page);
  await openSection(page, 'Спортсмены');
  await button(page, /^Alex Kim/).click();
  await page.getByRole('tab', { name: /^Результаты/ }).click();
  await button(page, /Сила 5×5/).waitFor();
  // One takes ten seconds.
  expect(photos.come.length).toBeLessThan(10);

  await regainSignal();
  await until(async () => photos.come.length > 5, 'The photos come');
  const kept = photos.come.slice(0, 5);
  for (const diary of kept)
    await untilStoredOnPhone(page, `vandelorix.photo.v1.${diary}`, 'data:image');
  photos.asked.length = 0;
  await page.goto('/athletes-tab');
  await page.locator('img[src^="data:image"]').nth(4).waitFor({ state: 'attached' });
  expect(photos.asked.filter(diary => kept.includes(diary))).toEqual([]);
});
