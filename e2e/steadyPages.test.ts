import { swipe } from './finger';
import { logInAs, openStage, sleepOnPage, until } from './stage';

const stage = openStage({ demo: true });

/**
 * Notes what moves up or down by itself, while the pulse comes late; a text, because the page can't run
 * compiled functions. A request that the test itself held back would keep the browser from remembering
 * the app's files.
 */
const WATCH = `
  const ask = window.fetch;
  window.fetch = async (address, request) => {
    if (String(address).endsWith('/pulse')) await new Promise(wake => setTimeout(wake, 2000));
    return ask(address, request);
  };
  window.moved = [];
  new PerformanceObserver(list => {
    for (const { sources } of list.getEntries())
      for (const { node, previousRect: from, currentRect: to } of sources)
        if (from.height && to.height && Math.abs(to.y - from.y) > 4)
          window.moved.push((node?.textContent ?? '').slice(0, 60) + ': ' + (to.y - from.y));
  }).observe({ type: 'layout-shift', buffered: true });
`;

test.each([
  { width: 412, height: 915 },
  { width: 720, height: 1104 },
  { width: 884, height: 1104 },
])('pages stand still while their data comes: %j', async viewport => {
  const page = await stage.newPerson({ viewport });
  await logInAs(page, 'ilya');
  await page.getByRole('tablist', { name: 'Разделы' }).waitFor();
  await page.addInitScript(WATCH);
  const pulse = stage.app.server.db.one<{ id: string }>('SELECT workout_id AS id FROM pulses');
  const shown = {
    [`/workout-summary?id=${pulse?.id}`]: 'всего, ккал',
    '/workout': 'Повторить',
    '/dashboard': 'Восстановление',
    '/dashboard?section=body': 'Состав тела',
    '/more': 'Единицы',
    '/account': 'Сменить пароль',
  };
  for (const [path, text] of Object.entries(shown)) {
    // The second time, the phone has the data.
    for (const visit of ['first', 'second']) {
      await page.goto(path);
      await page.getByText(text, { exact: true }).filter({ visible: true }).first().waitFor();
      await sleepOnPage(page, 1000);
      expect({ path, visit, moved: await page.evaluate('window.moved') }).toEqual({
        path,
        visit,
        moved: [],
      });
    }
  }
});

test('the home of a newcomer stands still, however late its first steps are known', async () => {
  const page = await stage.newPerson({ viewport: { width: 720, height: 1104 } });
  await page.addInitScript(WATCH);
  await logInAs(page, 'lena');
  for (const visit of ['first', 'second']) {
    await page.getByText(/^ПЕРВЫЕ ШАГИ/).waitFor();
    await sleepOnPage(page, 1000);
    expect({ visit, moved: await page.evaluate('window.moved') }).toEqual({ visit, moved: [] });
    await page.reload();
  }
});

/** Notes whether the archive has ever stood under the first athletes alone. */
const WATCH_ARCHIVE = `
  window.wasEarly = false;
  new MutationObserver(() => {
    const text = document.body?.textContent ?? '';
    if (text.includes('Архив · ') && !text.includes('Тётя Валя')) window.wasEarly = true;
  }).observe(document, { childList: true, subtree: true });
`;

test('the archive comes after the last of many athletes, and is never pushed down', async () => {
  const page = await stage.newPerson();
  await logInAs(page, 'viktor');
  await page.getByRole('tablist', { name: 'Разделы' }).waitFor();
  await page.addInitScript(WATCH_ARCHIVE);
  await page.goto('/athletes-tab');
  await page.getByText('Ольга Смирнова').waitFor();
  await until(async () => {
    await swipe(page, [200, 700], [200, 200]);
    return page.getByText(/^Архив · /).isVisible();
  });
  expect(await page.evaluate('window.wasEarly')).toBe(false);
});

test('in the window of a small tablet, the figure of the segments stands within its card', async () => {
  const page = await stage.newPerson({ viewport: { width: 600, height: 960 } });
  await logInAs(page, 'ilya');
  await page.getByRole('tablist', { name: 'Разделы' }).waitFor();
  await page.goto('/body-segments');
  for (const tissue of ['Мышцы', 'Жир']) {
    await page.getByRole('tab', { name: tissue }).click();
    const figure = page.getByRole('img', { name: new RegExp(`^${tissue}`) }).first();
    const [place, ...sides] = await Promise.all([
      figure.boundingBox(),
      figure.locator('svg').first().boundingBox(),
      figure.locator('svg').last().boundingBox(),
    ]);
    const endOf = (box: typeof place) => (box ? box.x + box.width : Infinity);
    expect(sides[0]?.x).toBeGreaterThanOrEqual(place?.x ?? Infinity);
    expect(endOf(sides[1] ?? null)).toBeLessThanOrEqual(endOf(place));
  }
});
