import type { TemplateRecord } from '@/records/templateTypes';

import { PhoneWorld } from '../../simulation/phoneWorld';

test('after a look at another browser tab, only what was changed there is drawn again', async () => {
  const browser = new PhoneWorld();
  const storeOf = () => browser.service.store.get();
  await browser.pass(1000);
  storeOf().startWorkout();
  storeOf().addExercises(['squat', 'press']);
  await browser.pass(2000);
  await browser.turnToTab(1);
  await browser.pass(2000);
  await browser.turnToTab(0);

  const { store } = browser.service;
  const before = store.get();
  const seen = new Set([before]);
  store.subscribe(state => void seen.add(state));
  await browser.turnToTab(1);
  await browser.turnToTab(0);
  const { active, rows, ready } = store.get();
  expect([active === before.active, rows === before.rows, ready]).toEqual([true, true, true]);

  await browser.turnToTab(1);
  const entry = storeOf().active?.exercises[1];
  storeOf().updateSet(entry?.id ?? '', entry?.sets[0]?.id ?? '', { actual_reps: 7 });
  await browser.turnToTab(0);
  const [squat, press] = store.get().active?.exercises ?? [];
  expect(press?.sets[0]?.actual_reps).toBe(7);
  expect(squat).toBe(before.active?.exercises[0]);
  expect([...seen].every(state => state.ready && state.active && state.history)).toBe(true);
  await browser.pass(2000);
  expect(browser.server.find(active?.id ?? '')?.exercises[1]?.sets[0]?.actual_reps).toBe(7);
});

test('who comes back to a browser tab asks for each list once, and again when he has left only the browser', async () => {
  const browser = new PhoneWorld();
  await browser.pass(2000);
  await browser.turnToTab(1);
  await browser.pass(2000);
  const lists = jest.spyOn(browser.server, 'list');
  await browser.turnToTab(0);
  await browser.pass(2000);
  expect(lists).toHaveBeenCalledTimes(1);
  browser.wake();
  await browser.pass(2000);
  expect(lists).toHaveBeenCalledTimes(2);
});

test('a set that was changed in another browser tab is the new one at once, also without a signal', async () => {
  const browser = new PhoneWorld();
  for (const [tab, name] of ['Ноги', 'Спина'].entries()) {
    browser.templates = () => [{ id: 'own', name, is_own: true } as TemplateRecord];
    await browser.turnToTab(tab);
    await browser.pass(2000);
  }
  browser.setOnline(false);
  await browser.turnToTab(0);
  expect(browser.service.store.get().templates).toMatchObject([{ name: 'Спина' }]);
});
