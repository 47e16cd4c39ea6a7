import type { Route } from 'playwright-core';

import { button, openSection, openStage, untilVisible } from './stage';

const stage = openStage();

/** Nothing is chosen, and older browsers don't tell. */
test('who has looked for a photo in vain can look again', async () => {
  const page = await stage.newcomer();
  await openSection(page, 'Ещё');
  await button(page, 'Анна').click();
  await button(page, 'Изменить фото').click();
  for (const name of ['Выбрать фото', 'Сохраняем…']) {
    const asked = page.waitForEvent('filechooser');
    await button(page, name).click();
    await asked;
  }
});

/** A single one would keep the whole script from running there. */
test('the script has no lookbehind, which Safari before 16.4 can’t read', async () => {
  const read = async (path: string) => (await fetch(stage.app.url + path)).text();
  const script = await read(String((await read('/')).match(/\/_expo\/[^"]+/)));
  expect(script.match(/.{0,99}\(\?<[=!].{0,99}/)).toBeNull();
});

test.each([
  ['can’t be read', (route: Route) => route.fulfill({ body: 'let newer = #;' })],
  ['doesn’t come', (route: Route) => route.abort()],
])('a page whose script %s isn’t left empty', async (_, answer) => {
  const page = await stage.app.newPerson();
  await page.route('**/*.js', answer);
  await page.goto('/');
  await untilVisible(page, 'Дневник не открылся: обновите страницу или браузер.');
});

test('an error of the running app doesn’t take it away', async () => {
  const page = await stage.newPerson();
  await page.goto('/');
  const start = button(page, 'Начать');
  await start.waitFor();
  await page.evaluate(() =>
    window.dispatchEvent(new ErrorEvent('error', { filename: '/_expo/index.js' })),
  );
  expect(await start.count()).toBe(1);
});

test('a late script is told after two seconds, and other errors aren’t taken for its end', async () => {
  const page = await stage.app.newPerson();
  await page.route('**/*.js', () => undefined);
  await page.goto('/', { waitUntil: 'commit' });
  await page.locator('#root').waitFor({ state: 'attached' });
  const drawn = await page.evaluate(() => {
    document.body.appendChild(new Image()).dispatchEvent(new Event('error'));
    window.dispatchEvent(new ErrorEvent('error', { filename: 'chrome-extension://any/page.js' }));
    return document.getElementById('root')?.innerHTML;
  });
  expect(drawn).toBe('');
  const seen = await page.locator('#root').evaluate(root =>
    [1_900, 2_000].map(ms => {
      for (const wait of document.getAnimations()) wait.currentTime = ms;
      const { content, opacity } = getComputedStyle(root, '::before');
      return opacity === '1' ? content : '';
    }),
  );
  expect(seen).toEqual(['', '"Дневник загружается…"']);
});
