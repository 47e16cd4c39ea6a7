import type { Page } from 'playwright-core';

import { addInvite } from '../server/account/invites';
import {
  button,
  NO_SIGNAL,
  openSection,
  openStage,
  press,
  regainServer,
  untilVisible,
  visibleText,
} from './stage';
import { failRequests, testFailedRequests, newestFinishedWorkout } from './testFailedRequests';

const stage = openStage({ demo: true });

const LINK = /^До /;

async function openSharing(page: Page) {
  const { id, profile_id } = newestFinishedWorkout(stage);
  await page.goto(`/share?sourceType=workout&sourceId=${id}&profileId=${profile_id}`);
  await button(page, 'Скопировать ссылку').and(page.locator(':enabled')).waitFor();
}

testFailedRequests(stage, {
  'a link to a workout': {
    who: 'ilya',
    request: ['POST', /\/shares$/],
    open: openSharing,
    send: page => press(page, 'Скопировать ссылку'),
    async done(page) {
      await untilVisible(page, /^Ссылка скопирована|^http/);
      await page.reload();
      await button(page, LINK).waitFor();
      expect(await page.getByRole('button', { name: LINK }).count()).toBe(1);
    },
  },
  'a link that is switched off': {
    who: 'ilya',
    request: ['DELETE', /\/shares\/[\w-]+$/],
    async open(page) {
      await openSharing(page);
      await press(page, 'Скопировать ссылку');
    },
    async send(page) {
      await button(page, LINK).click();
      await page.getByRole('dialog').getByRole('button', { name: 'Отключить' }).click();
    },
    async done(page) {
      await button(page, LINK).waitFor({ state: 'detached' });
      expect(await visibleText(page, /Не.удалось/).count()).toBe(0);
    },
  },
  'a set that came by link': {
    who: 'marina',
    request: ['POST', /\/shares\/save$/],
    async open(page) {
      const { db } = stage.app.server;
      const share = db.one<{ token: string }>('SELECT token FROM shares WHERE ended_at IS NULL');
      await page.goto(`/share#token=${share?.token}`);
    },
    send: page => press(page, 'Сохранить в «Мои»'),
    done: page => page.waitForURL('**/set-preview**'),
  },
  'an invitation for a coach': {
    who: 'katya',
    request: ['POST', /\/invite-codes$/],
    async open(page) {
      await openSection(page, 'Ещё');
      await button(page, /^Мой тренер/).click();
    },
    send: page => button(page, /^Пригласить/).click(),
    done: page => page.getByLabel(/^Код [A-Z0-9]+$/).waitFor(),
  },
});

test('an invitation that could not be answered is opened once more', async () => {
  const coach = await stage.newcomer('Тренер');
  const { profile_id } = newestFinishedWorkout(stage);
  const { code } = addInvite(stage.app.server.db, profile_id, 'coach', 14);
  const redeem: [string, RegExp] = ['POST', /\/redeem$/];
  await failRequests(coach, 'breaks', redeem);
  await coach.goto(`/join?code=${code}`);
  await untilVisible(coach, 'Не получилось подключиться');
  expect(await visibleText(coach, /Проверьте/).count()).toBe(0);
  await regainServer(coach);
  await failRequests(coach, 'answers too late', redeem);
  await press(coach, 'Повторить');
  await untilVisible(coach, NO_SIGNAL);
  await regainServer(coach);
  await press(coach, 'Повторить');
  await untilVisible(coach, 'Спортсмен подключён');
});
