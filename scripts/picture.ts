import type { Page } from 'playwright-core';

import { type App, openApp } from '../e2e/app';
import { logInAs, press } from '../e2e/stage';

/** Takes the README's pictures: `npx tsx scripts/picture.ts`, after `npm run web`. */
const PHONE = { width: 412, height: 884 };
/** The home page's cards just fit. */
const FOLD = { width: 1104, height: 876 };
/** Late in a month, so that the calendar is full; always the same, so that only what is new looks different. */
const NOW = new Date(2026, 11, 25, 17);

async function main() {
  const app = await openApp({ demo: true, now: () => NOW });
  const page = await open(app, 'ilya');
  await page.getByRole('tablist', { name: 'Разделы' }).waitFor();
  const home = [await shot(page, PHONE), await shot(page, FOLD)];

  await page.setViewportSize(PHONE);
  await press(page, 'Начать');
  await page.getByRole('switch', { name: 'Таймер отдыха' }).click();
  await press(page, 'Без подсказок');
  for (const toast of [/^Зажмите часы/, /^Подсказки выключены/]) {
    await page.getByText(toast).waitFor({ state: 'hidden' });
  }
  await press(page, 'Отметить подход 1 выполненным');
  await page.getByRole('timer').waitFor();
  const screens = [await shot(page, PHONE)];
  await page.getByText(/Добавить упражнение/).click();
  await page.getByRole('textbox').first().fill('тяга');
  screens.push(await shot(page, PHONE));
  await page.goBack();
  await press(page, 'Отменить тренировку');
  await press(page, 'Сбросить');
  await page.waitForURL('**/workout');

  await page.goto('/plan');
  await page
    .getByRole('button', { name: /сделано.*рекорд/ })
    .last()
    .click();
  await page.getByRole('button', { name: /, сделано, рекорд/ }).click();
  await page.waitForURL('**/workout-summary**');
  screens.push(await shot(page, PHONE));
  await page.goto('/exercise');
  await page.getByText('Приседания со штангой', { exact: true }).first().click();
  screens.push(await shot(page, PHONE));

  const sections = [];
  for (const path of ['/dashboard', '/plan', '/dashboard?section=body']) {
    await page.goto(path);
    sections.push(await shot(page, PHONE));
  }
  const coach = await open(app, 'viktor');
  await coach.getByRole('tab', { name: 'Спортсмены' }).waitFor();
  await coach.goto('/athletes-tab');
  await press(coach, 'Понятно');
  sections.push(await shot(coach, PHONE));

  await hang(page, home, 'docs/app.png');
  await hang(page, screens, 'docs/screens.png');
  await hang(page, sections, 'docs/sections.png');
  await app.close();
}

async function open(app: App, person: string): Promise<Page> {
  const page = await app.newPerson({ deviceScaleFactor: 2 });
  await page.clock.install({ time: NOW });
  await logInAs(page, person);
  return page;
}

async function shot(page: Page, size: typeof PHONE): Promise<string> {
  await page.setViewportSize(size);
  await page.waitForLoadState('networkidle');
  await page.waitForTimeout(8000);
  const picture = await page.screenshot();
  return `<img src="data:image/png;base64,${picture.toString('base64')}">`;
}

/** Framed pictures beside one another. */
async function hang(page: Page, images: string[], path: string) {
  const style = `body { margin: 0; padding: 32px; display: inline-flex; gap: 32px }
    img { height: 560px; border-radius: 28px; border: 6px solid #2a2f3a }`;
  await page.setViewportSize({ width: 1400, height: 640 });
  await page.goto('about:blank');
  await page.setContent(`<style>${style}</style>${images.join('')}`);
  await page.locator('body').screenshot({ path, omitBackground: true });
}

void main();
