import { ledWorkoutSteps } from './ledWorkoutSteps';
import {
  button,
  confirm,
  field,
  untilStoredOnPhone,
  logInAs,
  loseServer,
  NO_SIGNAL,
  openStage,
  sleepOnPage,
  press,
  regainServer,
  untilVisible,
  visibleText,
} from './stage';
import { failRequests, testFailedRequests } from './testFailedRequests';

const stage = openStage({ demo: true });
const { openAthlete } = ledWorkoutSteps(stage);

testFailedRequests(stage, {
  'a photo that is removed': {
    who: 'ilya',
    request: ['DELETE', /\/photo$/],
    async open(page) {
      await page.goto('/account');
      await button(page, /фото/i).click();
      const asked = page.waitForEvent('filechooser');
      await press(page, 'Выбрать фото');
      await (await asked).setFiles('public/icon.png');
      await page.getByRole('dialog').waitFor({ state: 'detached' });
      await button(page, /фото/i).click();
    },
    async send(page) {
      await press(page, 'Убрать фото');
      expect(await visibleText(page, /сохранить фото/).count()).toBe(0);
    },
    done: page => page.getByRole('dialog').waitFor({ state: 'detached' }),
  },
});

test('results that could not be marked as seen stay new, with the reason', async () => {
  const page = await stage.newPerson();
  await logInAs(page, 'viktor');
  await openAthlete(page, 'Юлия Лебедева');
  await page.getByRole('tab', { name: /^Результаты/ }).click();
  const mark = button(page, /^Отметить всё просмотренным/);
  await failRequests(page, 'refuses', ['POST', /\/viewed$/]);
  await mark.click();
  await untilVisible(page, 'Так сегодня нельзя');
  await regainServer(page);
  await mark.click();
  await mark.waitFor({ state: 'detached' });
});

test('the switch of the hints says why it goes back', async () => {
  const page = await stage.newcomer();
  await page.goto('/hints');
  await failRequests(page, 'refuses', ['POST', /\/me\/hints(\?.*)?$/]);
  const hints = page.getByRole('switch', { name: 'Подсказки на экранах' });
  await hints.click();
  await untilVisible(page, /Подсказки на.экранах: выключить\s+Так сегодня нельзя/);
  await confirm(page, 'Понятно');
  await hints.and(page.getByRole('switch', { checked: true })).waitFor();
});

test('a fault of the server is no missing signal, and a signal that is back is noticed at once', async () => {
  const page = await stage.newPerson();
  await failRequests(page, 'breaks', ['GET', /\/segments$/]);
  await logInAs(page, 'ilya');
  await page.waitForURL('**/workout');
  await page.goto('/body-segments');
  await untilVisible(page, /^Не.удалось загрузить сегменты/);
  await regainServer(page);

  await page.goto('/account');
  await untilVisible(page, 'Сменить пароль');
  await loseServer(page);
  await page.reload();
  await button(page, /^Сменить пароль/).click();
  await untilVisible(page, NO_SIGNAL);
  await regainServer(page);
  await button(page, /^Сменить пароль/).click();
  await field(page, 'Текущий пароль').waitFor();
});

test('while only the measurements get no answer, home does not ask for them again and again', async () => {
  const page = await stage.newPerson();
  await logInAs(page, 'ilya');
  await page.waitForURL('**/workout');
  await untilStoredOnPhone(page, 'vandelorix.profile-data.', 'measured_on');
  let asked = 0;
  await page.route(/\/measurements\?/, route => {
    asked += 1;
    return route.abort();
  });
  await page.reload();
  await untilVisible(page, NO_SIGNAL);
  await sleepOnPage(page, 4000);
  expect(asked).toBeLessThan(5);
});
