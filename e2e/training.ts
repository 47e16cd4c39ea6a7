import type { Locator, Page } from 'playwright-core';

import { press } from './stage';

/** Starts a workout with these exercises. */
export async function startWorkout(page: Page, ...exercises: string[]): Promise<void> {
  await page.goto('/exercise-picker');
  for (const name of exercises) {
    await page.getByRole('textbox', { name: 'Поиск упражнений' }).fill(name);
    await page.getByRole('checkbox', { name }).first().click();
  }
  await page.getByRole('button', { name: /^Добавить/ }).click();
  await page.waitForURL('**/active-workout');
}

/** Types a value into a cell of the open card, as "Вес подхода 1". */
export async function type(page: Page, cell: string, value: string): Promise<void> {
  await page.getByRole('textbox', { name: cell, exact: true }).click();
  await page.keyboard.type(value);
  await page.keyboard.press('Enter');
}

/** Opens the card of an exercise that is folded. */
export const unfold = (page: Page, exercise: string): Promise<void> =>
  press(page, `Развернуть «${exercise}»`);

/** Opens the sheet behind a long press. */
export async function hold(page: Page, target: Locator): Promise<void> {
  await target.hover();
  await page.mouse.down();
  // Not a fixed time: a busy machine would see the finger leave before the press was long.
  await page.getByRole('dialog').waitFor();
  await page.mouse.up();
}

/** Leaves the mouse button pressed, long enough to lift a card. */
export async function lift(page: Page, target: Locator): Promise<void> {
  await target.hover();
  await page.mouse.down();
  await page.waitForTimeout(600);
}
