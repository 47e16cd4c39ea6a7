import { openApp } from './app';
(async () => {
  const app = await openApp();
  const page = await app.newPerson({ reducedMotion: 'reduce' });
  page.setDefaultTimeout(15000);
  page.on('pageerror', e => console.log('ERR', e.message));
  const press = (n: string) => page.getByRole('button', { name: n, exact: true }).first().click();
  const check = async (what: string) => { await page.waitForTimeout(700); console.log(what, 'dialogs', await page.getByRole('dialog').count(), await page.evaluate(() => document.activeElement?.outerHTML.slice(0, 90))); };
  try {
    await page.goto('/register');
    await page.getByRole('textbox', { name: 'Имя' }).fill('Анна');
    await page.getByRole('textbox', { name: 'Почта' }).fill('a@example.org');
    await page.getByRole('textbox', { name: 'Пароль' }).fill('secret12');
    await press('Создать аккаунт и начать');
    await press('Настроить позже');
    await page.waitForURL('**/workout');
    await page.goto('/exercise-picker');
    await page.getByRole('textbox', { name: 'Поиск упражнений' }).fill('жим лежа');
    await page.getByRole('checkbox', { name: 'Жим штанги лёжа' }).first().click();
    await page.getByRole('button', { name: /^Добавить/ }).click();
    await page.waitForURL('**/active-workout');
    for (const b of await page.getByRole('button').all()) console.log(await b.getAttribute('aria-label') ?? (await b.innerText()).slice(0, 40));
    const openSheet = async () => {
      await press('Жим штанги лёжа: техника');
      await page.waitForTimeout(800);
    };
    const field = page.getByRole('textbox', { name: 'Моя заметка к технике' });

    for (const how of ['fill at once', 'click at once', 'no field at once', 'focus', 'fill after 300']) {
      while (await page.getByRole('dialog').count()) { await page.waitForTimeout(300); await page.keyboard.press('Escape'); await page.waitForTimeout(500); }
      await press('Жим штанги лёжа: техника');
      if (how === 'fill after 300') await page.waitForTimeout(300);
      if (how.startsWith('fill')) await field.fill('x' + how);
      if (how.startsWith('click')) await field.click();
      if (how === 'focus') await field.focus();
      await page.keyboard.press('Escape'); await check(how);
    }
  } catch (e) { console.log(String(e)); await page.screenshot({ path: '/tmp/out/r-foundation/err.png' }); }
  await app.close();
})();
