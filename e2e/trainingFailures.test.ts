import type { Page } from 'playwright-core';

import { sampleExercise } from '@/training-data/workout/workoutSamples';

import { builtInExercises } from '../server/training/catalogue';
import { addExercise } from '../server/training/exercises';
import { button, confirm, field, openSection, openStage, press, untilVisible } from './stage';
import { testFailedRequests, newestFinishedWorkout } from './testFailedRequests';
import { BENCH, hold } from './training';

const stage = openStage({ demo: true });

/** Opens the page of an exercise on which a maximum has just been typed. */
async function typeMaximum(page: Page) {
  const bench = builtInExercises.find(({ name }) => name === BENCH);
  await page.goto(`/exercise?id=${bench?.id}`);
  await button(page, /^Записать( максимум)?$/).click();
  await field(page, 'Вес, кг').fill('200');
  await field(page, 'Повторы').fill('1');
  // Only when the maxima so far are known can the new one be taken back.
  await untilVisible(page, /^Сейчас.+·/);
}

const saveMaximum = (page: Page) => press(page, 'Сохранить');
const TYPED = /^Действия с записью 200/;

async function deleteMaximum(page: Page) {
  await button(page, TYPED).click();
  await press(page, 'Удалить запись');
}

testFailedRequests(stage, {
  'an own exercise': {
    who: 'ilya',
    request: ['POST', /\/exercises(\?.*)?$/],
    async open(page) {
      await page.goto('/exercise-picker');
      await press(page, 'Создать своё упражнение');
      await field(page, 'Название').fill('Удержание груши');
      await page.getByRole('radio', { name: 'Грудь', exact: true }).click();
    },
    send: page => press(page, 'Создать и выбрать'),
    done: page => button(page, /^Добавить 1/).waitFor(),
  },
  'an own exercise in the archive': {
    who: 'ilya',
    request: ['DELETE', /\/exercises\/[\w-]+$/],
    async open(page) {
      const { profile_id, author_id } = newestFinishedWorkout(stage);
      const sled = sampleExercise('', 'time', { name: 'Тяга саней', equipment: 'other' });
      addExercise(stage.app.server.db, profile_id, author_id, sled);
      await page.goto('/exercise-picker');
      await page.getByRole('textbox', { name: 'Поиск упражнений' }).fill(sled.name);
      await hold(page, page.getByRole('checkbox', { name: sled.name, exact: true }));
      await press(page, 'В архив');
    },
    send: page => confirm(page, 'В архив'),
    done: page => page.getByRole('dialog').waitFor({ state: 'detached' }),
  },
  'a typed maximum': {
    who: 'ilya',
    request: ['POST', /\/one-rms$/],
    open: typeMaximum,
    send: saveMaximum,
    done: page => button(page, TYPED).waitFor(),
  },
  'a deleted maximum': {
    who: 'ilya',
    request: ['DELETE', /\/one-rms\//],
    async open(page) {
      await typeMaximum(page);
      await saveMaximum(page);
    },
    send: deleteMaximum,
    done: page => button(page, TYPED).waitFor({ state: 'detached' }),
  },
  'a typed maximum that is taken back': {
    who: 'ilya',
    request: ['DELETE', /\/one-rms\//],
    async open(page) {
      await typeMaximum(page);
      await saveMaximum(page);
    },
    send: page => press(page, 'Вернуть'),
    done: page => button(page, TYPED).waitFor({ state: 'detached' }),
  },
  'a maximum that is brought back': {
    who: 'katya',
    request: ['POST', /\/one-rms$/],
    async open(page) {
      await typeMaximum(page);
      await saveMaximum(page);
      await deleteMaximum(page);
      // Until then, the button would still take back the new maximum.
      await untilVisible(page, /^Запись.+удалена$/);
    },
    send: page => press(page, 'Вернуть'),
    done: page => button(page, TYPED).waitFor(),
  },
  'a workout that another phone records': {
    who: 'katya',
    request: ['POST', /\/lead(\?.*)?$/],
    open: page => untilVisible(page, /^Идёт тренировка/),
    send: page => press(page, 'Продолжить'),
    done: page => page.waitForURL('**/active-workout'),
  },
  'a deleted plan': {
    who: 'ilya',
    request: ['DELETE', /\/workouts\/[\w-]+(\?.*)?$/],
    open: page => openSection(page, 'Календарь'),
    async send(page) {
      await hold(page, button(page, /от тренера$/));
      await press(page, 'Удалить из плана');
      await confirm(page, 'Удалить');
    },
    done: page => button(page, /от тренера$/).waitFor({ state: 'detached' }),
  },
});
