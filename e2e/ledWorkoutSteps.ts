import type { Page } from 'playwright-core';

import { logInAs, openSection, press, untilVisible, type Stage, until, wake } from './stage';

/** What coaches and athletes of the demo do around one workout. */
export function ledWorkoutSteps(stage: Stage) {
  async function signIn(name: string): Promise<Page> {
    const page = await stage.newPerson();
    await logInAs(page, name);
    await page.waitForURL('**/workout');
    return page;
  }

  /** What the page shows after another look or two. */
  async function comesTo(page: Page, text: string) {
    const shown = page.getByText(text).filter({ visible: true }).first();
    await until(async () => {
      if (await shown.isVisible()) return true;
      await wake(page);
      await page.waitForTimeout(500);
      return false;
    }, text);
  }

  async function openAthlete(coach: Page, name: string) {
    await openSection(coach, 'Спортсмены');
    await coach.getByRole('textbox', { name: 'Поиск по имени' }).fill(name);
    await coach.getByRole('button', { name: new RegExp(`^${name}`) }).click();
  }

  /** A coach starts what he has planned for today. */
  async function lead(name: string): Promise<Page> {
    const coach = await signIn('viktor');
    await openAthlete(coach, name);
    await openSection(coach, 'План');
    await press(coach, 'Провести сейчас');
    await coach.waitForURL('**/active-workout*');
    return coach;
  }

  /** The athlete goes on with what the coach records. */
  async function takeOver(name: string): Promise<Page> {
    const athlete = await signIn(name);
    await press(athlete, 'Продолжить у себя');
    await press(athlete, 'Забрать тренировку');
    await athlete.waitForURL('**/active-workout');
    return athlete;
  }

  /** What the server holds of the athlete's newest workout. */
  const holds = (name: string, status: string, sets: number) =>
    until(async () => {
      const { db } = stage.app.server;
      const found = db.one<{ status: string; sets: number }>(
        `SELECT status, completed_sets AS sets FROM workouts WHERE status <> 'planned' AND profile_id =
           (SELECT id FROM profiles WHERE display_name = ?) ORDER BY updated_at DESC LIMIT 1`,
        name,
      );
      return found?.status === status && found.sets === sets;
    }, `${name}: ${status}, ${sets}`);

  async function finish(page: Page) {
    await press(page, 'Завершить');
    await press(page, 'Завершить без них');
    await untilVisible(page, 'Тренировка завершена');
  }

  return { signIn, comesTo, openAthlete, lead, takeOver, holds, finish };
}
