import type { Page } from 'playwright-core';

import {
  button,
  confirm,
  field,
  openSection,
  openStage,
  press,
  regainServer,
  untilVisible,
} from './stage';
import { failRequests, testFailedRequests } from './testFailedRequests';

const stage = openStage({ demo: true });

async function askToDeleteMeasurement(page: Page) {
  await page.goto('/dashboard?section=body');
  await button(page, /^Удалить замер/).click();
}

const deleteMeasurement = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: 'Удалить замер' }).click();

testFailedRequests(stage, {
  'a typed measurement': {
    who: 'ilya',
    request: ['POST', /\/measurements\/manual$/],
    async open(page) {
      await page.goto('/body-add');
      await page.getByRole('radio', { name: /^Вручную/ }).click();
      await press(page, 'Ввести вручную');
      await field(page, 'Вес, кг').fill('79,9');
      await field(page, 'Жир, %').fill('18,4');
    },
    send: page => press(page, 'Сохранить'),
    async done(page) {
      await page.waitForURL('**/dashboard**');
      const { db } = stage.app.server;
      const kept = db.all("SELECT id FROM measurements WHERE metrics LIKE '%79.9%'");
      expect(kept).toHaveLength(1);
    },
  },
  'a deleted measurement': {
    who: 'ilya',
    request: ['DELETE', /\/measurements\/[\w-]+$/],
    open: askToDeleteMeasurement,
    send: deleteMeasurement,
    done: page => page.getByRole('dialog').waitFor({ state: 'detached' }),
  },
  'a measurement that is brought back': {
    who: 'ilya',
    request: ['POST', /\/restore$/],
    async open(page) {
      await askToDeleteMeasurement(page);
      await deleteMeasurement(page);
      await page.getByRole('dialog').waitFor({ state: 'detached' });
    },
    send: page => press(page, 'Вернуть'),
    done: page => button(page, 'Вернуть').waitFor({ state: 'detached' }),
  },
});

test('a weight that the server refuses is told with what was typed, and any other failure keeps it', async () => {
  const page = await stage.newcomer();
  await openSection(page, 'Прогресс');
  await page.getByRole('tab', { name: 'Тело' }).click();
  const weigh = async (kg: string) => {
    await press(page, 'Записать вес и обхваты');
    await field(page, 'Вес').fill(kg);
    await button(page, /^Сохранить/).click();
  };
  const sizes: [string, RegExp] = ['PUT', /\/body-sizes\//];
  await failRequests(page, 'refuses', sizes);
  await weigh('72,4');
  await untilVisible(page, /вес 72,4.кг\s+Так сегодня нельзя/);
  await confirm(page, 'Понятно');
  await regainServer(page);

  await failRequests(page, 'breaks', sizes);
  await weigh('72,6');
  await untilVisible(page, /Отправим, когда появится связь/);
  await regainServer(page);
  await page.reload();
  await page.getByRole('tab', { name: 'Тело' }).click();
  await page
    .getByLabel(/72,6.кг/)
    .first()
    .waitFor();
});
