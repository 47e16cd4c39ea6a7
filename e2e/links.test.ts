import { LAPTOP } from './app';
import { button, logInAs, openStage, untilVisible } from './stage';

const stage = openStage({ demo: true });

test.each([
  ['a workout that is fetched first', '/workout', /^Низ/, 'Изменить'],
  ['a workout of a program', '/set-preview?program=fullbody10', /^Тренировка 2/, /^Тренировка 3/],
  ['an exercise', '/exercise?from=list', /1ПМ/, 'Максимум (1ПМ)'],
])('%s opens by its address as by its press, which loads nothing anew', async (...road) => {
  const [, start, name, shown] = road;
  const page = await stage.newPerson(LAPTOP);
  await logInAs(page, 'ilya');
  await page.waitForURL('**/workout');
  await page.goto(start);
  const link = page.getByRole('link', { name }).filter({ visible: true }).first();
  const address = String(await link.getAttribute('href'));
  // Nobody has chosen a day, and today's tomorrow would soon be over.
  expect(address).not.toContain('date=');
  await page.evaluate('window.isSame = true');
  await link.click();
  await untilVisible(page, shown);
  expect(await page.evaluate('window.isSame')).toBe(true);
  await page.goto(address);
  await untilVisible(page, shown);
});

test('two presses that come before a page has opened open it once', async () => {
  const page = await stage.newPerson();
  await logInAs(page, 'ilya');
  await page.waitForURL('**/workout');
  await button(page, /^Серия/).evaluate((pill: HTMLElement) => {
    pill.click();
    pill.click();
  });
  await page.waitForURL('**/streak');
  await page.goBack();
  await page.waitForURL('**/workout');
});
