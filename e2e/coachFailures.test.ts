import type { Page } from 'playwright-core';

import { drag } from './finger';
import { ledWorkoutSteps } from './ledWorkoutSteps';
import {
  button,
  confirm,
  field,
  logInAs,
  loseServer,
  NO_SIGNAL,
  openStage,
  press,
  regainServer,
  untilVisible,
  visibleText,
} from './stage';
import { failRequests, testFailedRequests } from './testFailedRequests';
import { place, tick } from './training';

const stage = openStage({ demo: true });
const { openAthlete } = ledWorkoutSteps(stage);

async function openAthleteMenu(page: Page) {
  await openAthlete(page, 'Alex Kim');
  await button(page, /^Действия: Alex|^Ещё/).click();
}

async function openCopying(page: Page) {
  await openAthlete(page, 'Alex Kim');
  await page.getByRole('tab', { name: /^Результаты/ }).click();
  await button(page, /Сила 5×5/).click();
  await press(page, 'Копировать другим');
  await page.getByRole('checkbox', { name: /^Сергей Волков/ }).click();
}

testFailedRequests(stage, {
  'the private note of a coach': {
    who: 'viktor',
    request: ['PUT', /\/note$/],
    async open(page) {
      await openAthleteMenu(page);
      await press(page, 'Заметка');
      await field(page, 'Заметка о спортсмене').fill('Колено');
    },
    send: page => press(page, 'Сохранить'),
    done: page => button(page, 'Колено').waitFor(),
  },
  'an athlete who is brought back from the archive': {
    who: 'viktor',
    request: ['POST', /\/unarchive$/],
    async open(page) {
      await openAthleteMenu(page);
      await press(page, 'В архив');
    },
    send: page => press(page, 'Вернуть'),
    done: page => button(page, /^Alex Kim/).waitFor(),
  },
  'a set with loads for an athlete': {
    who: 'viktor',
    request: ['PUT', /\/templates\/[\w-]+$/],
    async open(page) {
      await openAthlete(page, 'Alex Kim');
      await button(page, 'Выдать набор').click();
      await page.getByRole('radio', { name: /^Сила 5×5/ }).click();
      await press(page, 'Настроить нагрузку');
    },
    send: page => press(page, 'Выдать набор'),
    done: page => button(page, /^Сила 5×5, 3 упражнения/).waitFor(),
  },
  'an ended workout that goes on': {
    who: 'viktor',
    request: ['POST', /\/resume(\?.*)?$/],
    async open(page) {
      await openAthlete(page, 'Александр Петров');
      await press(page, 'Провести сейчас');
      await tick(page, 1);
      await press(page, 'Завершить');
      await press(page, 'Завершить без них');
      await page.waitForURL('**/workout-summary**');
      await page.goto('/athletes-tab');
      await openAthlete(page, 'Александр Петров');
      await page.getByRole('tab', { name: /^Результаты/ }).click();
      await button(page, 'Действия с результатом').click();
    },
    send: page => button(page, /^Продолжить/).click(),
    done: page => page.waitForURL('**/active-workout*'),
  },
  'a workout that is copied to another athlete': {
    who: 'viktor',
    request: ['POST', /\/copy$/],
    open: openCopying,
    send: page => button(page, /^Назначить одному/).click(),
    done: page => untilVisible(page, 'Назначено: 1'),
  },
  'a copy that is taken back': {
    who: 'viktor',
    request: ['DELETE', /\/workouts\/[\w-]+(\?.*)?$/],
    async open(page) {
      await openCopying(page);
      await button(page, /^Назначить одному/).click();
    },
    send: page => press(page, 'Отменить'),
    done: page => untilVisible(page, 'Отменено'),
  },
  'a new athlete': {
    who: 'marina',
    request: ['POST', /\/profiles$/],
    async open(page) {
      await page.goto('/athletes-tab?add=new');
      await field(page, 'Имя спортсмена').fill('Борис');
    },
    send: page => press(page, 'Создать и получить код'),
    done: page => page.getByLabel(/^Код [A-Z0-9]+$/).waitFor(),
  },
});

test('a coach who has just been removed reads that his entry is not stored, though its screen has closed', async () => {
  const { db } = stage.app.server;
  const page = await stage.newPerson();
  await logInAs(page, 'viktor');
  await openAthlete(page, 'Марина Орлова');
  await page.getByRole('tab', { name: 'Тело', exact: true }).click();
  await button(page, /^Размеры/).click();
  await page.getByRole('textbox', { name: /^Вес/ }).fill('64,9');
  db.run(
    `DELETE FROM members WHERE user_id = (SELECT id FROM users WHERE email = 'viktor@demo.local')
     AND profile_id = (SELECT id FROM profiles WHERE display_name = 'Марина Орлова')`,
  );
  await button(page, /^Сохранить/).click();
  await untilVisible(page, /вес 64,9.кг\s+Нет доступа/);
  await button(page, 'Назначить тренировку').waitFor();
  await confirm(page, 'Понятно');
});

test('a set that could not be taken back says so above the pinned button', async () => {
  const page = await stage.newPerson();
  await logInAs(page, 'viktor');
  await openAthlete(page, 'Сергей Волков');
  await page.getByRole('tab', { name: 'План', exact: true }).click();
  await button(page, 'Выдать набор').click();
  await page.getByRole('radio', { name: /^Сила 5×5/ }).click();
  await press(page, 'Настроить нагрузку');
  await failRequests(page, 'answers too late', ['PUT', /\/templates\/[\w-]+$/]);
  await press(page, 'Выдать набор');
  await untilVisible(page, NO_SIGNAL);
  await regainServer(page);
  // The server has the set, so the coach finds it in the list when he comes back.
  await press(page, 'Назад');
  await press(page, 'Назад');
  await button(page, /^Сила 5×5, 3 упражнения/).click();
  await press(page, 'Отозвать набор');
  const pinned = await place(button(page, 'Назначить тренировку'));
  await drag(page, [200, pinned.y - 100], [200, pinned.y - 45]);
  await place(button(page, 'Отозвать'));
  await loseServer(page);
  await press(page, 'Отозвать');
  const words = await place(visibleText(page, /Проверьте интернет/));
  expect(words.y + words.height).toBeLessThan(pinned.y);
});
