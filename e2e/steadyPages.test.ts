import { swipe } from './finger';
import { logInAs, openStage, press, sleepOnPage, until, untilTrueOnPage } from './stage';

const stage = openStage({ demo: true });

/**
 * Answers that come late; a text, because the page can't run compiled functions. A request that the test itself
 * held back would keep the browser from remembering the app's files.
 */
const LATE = `
  const ask = window.fetch;
  const late = { pulse: 2000, access: 1800, athletes: 1800 };
  window.fetch = async (address, request) => {
    const ms = late[new URL(address, location.href).pathname.split('/').pop()];
    if (ms) await new Promise(wake => setTimeout(wake, ms));
    return ask(address, request);
  };
`;

/** Notes what moves up or down by itself meanwhile. */
const WATCH = `${LATE}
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

/** Notes what a tap would reach just after the athletes have been ordered anew. */
const WATCH_TAPS = `${LATE}
  const isFree = part => {
    const { x, y, width, height } = part.getBoundingClientRect();
    return part.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  const look = () => {
    const [search] = document.getElementsByTagName('input');
    const row = document.querySelector('[href^="/athlete?"], [aria-label*="Было: "]');
    window.free = { search: isFree(search), row: isFree(row) };
  };
  let wasUntold = false;
  new MutationObserver(() => {
    const isUntold = Boolean(document.body?.textContent.includes('Загрузка…'));
    if (wasUntold && !isUntold) setTimeout(look, 100);
    wasUntold = isUntold;
  }).observe(document, { childList: true, subtree: true, characterData: true });
`;

test('athletes who have just changed places take no tap, and what stands still does', async () => {
  const page = await stage.newPerson();
  await logInAs(page, 'viktor');
  await page.getByRole('tablist', { name: 'Разделы' }).waitFor();
  await page.addInitScript(WATCH_TAPS);
  await page.goto('/athletes-tab');
  await untilTrueOnPage(page, 'Boolean(window.free)');
  expect(await page.evaluate('window.free')).toEqual({ search: true, row: false });
});

/** Goes back as soon as a page has opened. */
const HASTY = `
  const push = history.pushState;
  history.pushState = function (state, title, address) {
    push.call(this, state, title, address);
    if (address.startsWith('/sets')) history.back();
  };
`;

test('a page that a coach leaves at once takes its address along', async () => {
  const page = await stage.newPerson();
  await page.addInitScript(HASTY);
  await logInAs(page, 'anton');
  await press(page, 'Все наборы');
  await page.waitForURL('**/sets?*');
  await page.waitForURL('**/workout');
  await sleepOnPage(page, 1000);
  expect(new URL(page.url()).pathname).toBe('/workout');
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
