import type { Page } from 'playwright-core';

import { openSection, openStage, press } from './stage';
import { BENCH, place, ROW, seen, SQUAT, startWorkout, tick, type } from './training';

const stage = openStage();

type Places = Map<string | null, number>;

/** How far down all that can be tapped stands, at one moment. */
async function controls(page: Page): Promise<Places> {
  const all = await page.locator('[role=button], [role=switch], input').evaluateAll(found =>
    found.map(control => ({
      name: control.getAttribute('aria-label'),
      y: control.getBoundingClientRect().y,
    })),
  );
  return new Map(all.flatMap(({ name, y }) => (name === null ? [] : [[name, y]])));
}

const moved = (before: Places, after: Places) =>
  [...after].filter(([name, y]) => Math.abs(y - (before.get(name) ?? y)) > 4);

test('the hints of the calendar move no day', async () => {
  const page = await stage.newcomer();
  const understood = page.getByRole('button', { name: 'Понятно' });
  for (const hint of [/^Чем ярче день/, /^Выберите день/]) {
    await openSection(page, 'Календарь');
    await seen(page, hint);
    const before = await controls(page);
    await understood.click();
    await understood.waitFor({ state: 'detached' });
    expect(moved(before, await controls(page))).toEqual([]);
    await openSection(page, 'Тренировка');
  }
});

test.each([
  { width: 412, height: 915 },
  { width: 884, height: 1104 },
])('nothing that can be tapped moves when a hint comes or goes: %j', async viewport => {
  const page = await stage.newcomer('Анна', { viewport });
  await startWorkout(page, BENCH, SQUAT, ROW);
  await type(page, 'Вес подхода 1', '60');
  await press(page, 'Добавить подход');
  const understood = page.getByRole('button', { name: 'Понятно' });
  for (const [set, hint] of [
    /^Отметьте выполненный/,
    /^Нажмите на.часы/,
    /^Перед завершением/,
  ].entries()) {
    if (set > 0) await tick(page, set);
    const drawn = set > 0 ? `Отменить подход ${set}` : 'Отметить подход 2 выполненным';
    await place(page.getByRole('button', { name: drawn }));
    await page.waitForTimeout(600);
    const before = await controls(page);
    await seen(page, hint);
    expect(moved(before, await controls(page))).toEqual([]);
    await understood.click();
    await understood.waitFor({ state: 'detached' });
    expect(moved(before, await controls(page))).toEqual([]);
  }
});
