import type { Page } from 'playwright-core';

import { sampleExercise } from '@/training-data/workout/workoutSamples';

import { addInvite } from '../server/account/invites';
import { DEMO_PASSWORD } from '../server/demo/demo';
import { builtInExercises } from '../server/training/catalogue';
import { addExercise } from '../server/training/exercises';
import {
  button,
  confirm,
  logIn,
  logInAs,
  loseServer,
  openSection,
  openStage,
  press,
  sees,
  shown,
  signUp,
  until,
} from './stage';
import { BENCH, hold, startWorkout, tick, type } from './training';

const stage = openStage({ demo: true });

/** How the server fails, and what the screen then says. */
const FAILURES = {
  refuses: /Так сегодня нельзя/i,
  breaks: /Не.(получилось|удалось)/i,
  'answers too late': /связ[ьи]|интернет|подключени|Нет сети|Обновите дневник/i,
};
type Failure = keyof typeof FAILURES;
const NO_SIGNAL = /Нет связи|Нет сети|Проверьте (связь|интернет|подключение)/;

/** From now on the server fails so with requests of this kind. */
const fail = (page: Page, failure: Failure, [method, path]: [string, RegExp]) =>
  page.route(path, async route => {
    if (route.request().method() !== method) return route.fallback();
    if (failure === 'refuses') {
      return route.fulfill({ status: 422, json: { detail: 'Так сегодня нельзя' } });
    }
    if (failure === 'breaks') return route.fulfill({ status: 500, json: { detail: 'boom' } });
    await route.fetch(); // It is done, but nobody learns of it.
    return route.abort();
  });

const field = (page: Page, name: string) =>
  page.getByRole('textbox', { name, exact: true }).filter({ visible: true });

interface Change {
  who: string;
  request: [method: string, path: RegExp];
  open: (page: Page) => Promise<void>;
  /** Pressed again after each failure: everything that was typed is still there. */
  send: (page: Page) => Promise<void>;
  done: (page: Page) => Promise<void>;
}

async function openAthlete(page: Page, name = 'Alex Kim') {
  await openSection(page, 'Спортсмены');
  await field(page, 'Поиск по имени').fill(name);
  await button(page, new RegExp(`^${name}`)).click();
  await page.getByRole('tab', { name: 'План', exact: true }).waitFor();
}

async function openAthleteMenu(page: Page) {
  await openAthlete(page);
  await button(page, /^Действия: Alex|^Ещё/).click();
}

/** Ilya's newest finished workout. */
function finished() {
  const workout = stage.app.server.db.one<{ id: string; profile_id: string; author_id: string }>(
    `SELECT workouts.id, profile_id, users.id AS author_id FROM workouts JOIN profiles ON profiles.id = profile_id
     JOIN users ON users.id = subject_user_id
     WHERE email = 'ilya@demo.local' AND status = 'done' ORDER BY moment DESC LIMIT 1`,
  );
  if (!workout) throw new Error('Ilya has not trained');
  return workout;
}

const LINK = /^До /;

async function openSharing(page: Page) {
  const { id, profile_id } = finished();
  await page.goto(`/share?sourceType=workout&sourceId=${id}&profileId=${profile_id}`);
  await button(page, 'Скопировать ссылку').and(page.locator(':enabled')).waitFor();
}

async function openCopying(page: Page) {
  await openAthlete(page);
  await page.getByRole('tab', { name: /^Результаты/ }).click();
  await button(page, /Сила 5×5/).click();
  await press(page, 'Копировать другим');
  await page.getByRole('checkbox', { name: /^Сергей Волков/ }).click();
}

/** Opens the page of an exercise on which a maximum has just been typed. */
async function typeMaximum(page: Page) {
  const bench = builtInExercises.find(({ name }) => name === BENCH);
  await page.goto(`/exercise?id=${bench?.id}`);
  await button(page, /^Записать( максимум)?$/).click();
  await field(page, 'Вес, кг').fill('200');
  await field(page, 'Повторы').fill('1');
}

const saveMaximum = (page: Page) => press(page, 'Сохранить');
const TYPED = /^Действия с записью 200/;

async function deleteMaximum(page: Page) {
  await button(page, TYPED).click();
  await press(page, 'Удалить запись');
}

async function askToDeleteMeasurement(page: Page) {
  await page.goto('/dashboard?section=body');
  await button(page, /^Удалить замер/).click();
}

const deleteMeasurement = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: 'Удалить замер' }).click();

const changes: Record<string, Change> = {
  'a new name': {
    who: 'ilya',
    request: ['PATCH', /\/auth\/me$/],
    async open(page) {
      await page.goto('/account');
      await press(page, 'Изменить имя');
      await field(page, 'Имя').fill('Илья Новый');
    },
    send: page => press(page, 'Сохранить имя'),
    done: page => sees(page, 'Илья Новый'),
  },
  'a new password': {
    who: 'athlete9',
    request: ['POST', /\/auth\/change-password$/],
    async open(page) {
      await page.goto('/account');
      await page.getByRole('button', { name: 'Сменить пароль' }).click();
      await field(page, 'Текущий пароль').fill(DEMO_PASSWORD);
      await field(page, 'Новый пароль').fill('secret34');
      await field(page, 'Повторите новый пароль').fill('secret34');
    },
    send: page => press(page, 'Сохранить пароль'),
    done: page => sees(page, 'Пароль изменён'),
  },
  'the height': {
    who: 'ilya',
    request: ['PATCH', /\/profiles\/[\w-]+$/],
    async open(page) {
      await page.goto('/account');
      await button(page, /^Рост/).click();
    },
    send: page => press(page, 'Сохранить'),
    done: page => page.getByRole('dialog').waitFor({ state: 'detached' }),
  },
  'a photo of the diary': {
    who: 'ilya',
    request: ['PUT', /\/photo$/],
    async open(page) {
      await page.goto('/account');
      await button(page, /фото/i).click();
    },
    async send(page) {
      const asked = page.waitForEvent('filechooser');
      await button(page, 'Выбрать фото').click();
      await (await asked).setFiles('assets/icon.png');
    },
    done: page => page.getByRole('dialog').waitFor({ state: 'detached' }),
  },
  'the goal of the week': {
    who: 'ilya',
    request: ['PUT', /\/week-goal$/],
    async open(page) {
      await page.goto('/streak');
      await press(page, 'Изменить цель недели');
    },
    send: page => page.getByRole('radio', { name: /^4.тренировки/ }).click(),
    done: page => page.getByRole('radio', { name: /^4.тренировки/, checked: true }).waitFor(),
  },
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
      const { profile_id, author_id } = finished();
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
      await button(page, TYPED).waitFor({ state: 'detached' });
    },
    send: page => press(page, 'Вернуть'),
    done: page => button(page, TYPED).waitFor(),
  },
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
      await openAthlete(page);
      await button(page, 'Выдать набор').click();
      await page.getByRole('radio', { name: /^Сила 5×5/ }).click();
      await press(page, 'Настроить нагрузку');
    },
    send: page => press(page, 'Выдать набор'),
    done: page => button(page, /^Сила 5×5, 3 упражнения/).waitFor(),
  },
  'a workout that another phone records': {
    who: 'katya',
    request: ['POST', /\/lead(\?.*)?$/],
    open: page => sees(page, /^Идёт тренировка/),
    send: page => press(page, 'Продолжить'),
    done: page => page.waitForURL('**/active-workout'),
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
      await sees(page, 'Тренировка завершена');
      await page.goto('/athletes-tab');
      await openAthlete(page, 'Александр Петров');
      await page.getByRole('tab', { name: /^Результаты/ }).click();
      await button(page, 'Действия с результатом').click();
    },
    send: page => button(page, /^Продолжить/).click(),
    done: page => page.waitForURL('**/active-workout'),
  },
  'a workout that is copied to another athlete': {
    who: 'viktor',
    request: ['POST', /\/copy$/],
    open: openCopying,
    send: page => button(page, /^Назначить одному/).click(),
    done: page => sees(page, 'Назначено: 1'),
  },
  'a copy that is taken back': {
    who: 'viktor',
    request: ['DELETE', /\/workouts\/[\w-]+(\?.*)?$/],
    async open(page) {
      await openCopying(page);
      await button(page, /^Назначить одному/).click();
    },
    send: page => press(page, 'Отменить'),
    done: page => sees(page, 'Отменено'),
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
  'a link to a workout': {
    who: 'ilya',
    request: ['POST', /\/shares$/],
    open: openSharing,
    send: page => press(page, 'Скопировать ссылку'),
    async done(page) {
      await sees(page, /^Ссылка скопирована|^http/);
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
    done: page => button(page, LINK).waitFor({ state: 'detached' }),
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
};

test.each(Object.entries(changes))('%s', async (_, { who, request, open, send, done }) => {
  const page = await stage.newPerson();
  page.setDefaultTimeout(20_000);
  await logInAs(page, who);
  await page.waitForURL('**/workout');
  await open(page);
  for (const failure of Object.keys(FAILURES) as Failure[]) {
    await fail(page, failure, request);
    await send(page);
    await sees(page, FAILURES[failure]);
    if (failure !== 'answers too late') expect(await shown(page, NO_SIGNAL).count()).toBe(0);
    await page.unrouteAll();
  }
  await send(page);
  await done(page);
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
  const sizes: Change['request'] = ['PUT', /\/body-sizes\//];
  await fail(page, 'refuses', sizes);
  await weigh('72,4');
  await sees(page, /вес 72,4.кг\s+Так сегодня нельзя/);
  await confirm(page, 'Понятно');
  await page.unrouteAll();

  await fail(page, 'breaks', sizes);
  await weigh('72,6');
  await sees(page, /Отправим, когда появится связь/);
  await page.unrouteAll();
  await page.reload();
  await page.getByRole('tab', { name: 'Тело' }).click();
  await page
    .getByLabel(/72,6.кг/)
    .first()
    .waitFor();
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
  await sees(page, /вес 64,9.кг\s+Нет доступа/);
  await button(page, 'Назначить тренировку').waitFor();
  await confirm(page, 'Понятно');
});

test('an invitation that could not be answered is opened once more', async () => {
  const coach = await stage.newcomer('Тренер');
  const { profile_id } = finished();
  const { code } = addInvite(stage.app.server.db, profile_id, 'coach', 14);
  const redeem: Change['request'] = ['POST', /\/redeem$/];
  await fail(coach, 'breaks', redeem);
  await coach.goto(`/join?code=${code}`);
  await sees(coach, 'Не получилось подключиться');
  expect(await shown(coach, /Проверьте/).count()).toBe(0);
  await coach.unrouteAll();
  await fail(coach, 'answers too late', redeem);
  await press(coach, 'Повторить');
  await sees(coach, NO_SIGNAL);
  await coach.unrouteAll();
  await press(coach, 'Повторить');
  await sees(coach, 'Спортсмен подключён');
});

test('whoever is signed out from elsewhere reads so, and finds everything again after signing in', async () => {
  const { db } = stage.app.server;
  const page = await stage.newPerson();
  const email = await signUp(page);
  await startWorkout(page, BENCH);
  await type(page, 'Вес подхода 1', '60');
  await loseServer(page);
  await press(page, `Действия с «${BENCH}»`);
  await button(page, /^Шаг веса/).click();
  await page.getByRole('radio', { name: /^5\D*$/ }).click();
  await tick(page, 1);
  db.run('DELETE FROM sessions WHERE user_id = (SELECT id FROM users WHERE email = ?)', email);
  await page.unrouteAll();
  await page.reload();
  await sees(page, /Войдите ещё раз: всё записанное сохранено/);
  await logIn(page, email);
  await button(page, /^Идёт тренировка/).click();
  await button(page, /^Отменить подход 1/).waitFor();
  const kept = (table: string, column: string) =>
    db.one<{ kept: number }>(
      `SELECT max(${column}) AS kept FROM ${table} JOIN members USING (profile_id)
       JOIN users ON users.id = user_id WHERE email = ?`,
      email,
    )?.kept;
  await until(
    async () =>
      kept('workouts', 'completed_sets') === 1 && kept('exercise_prefs', 'weight_step_kg') === 5,
  );
});
