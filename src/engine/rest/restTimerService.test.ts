import { DEFAULT_APP_SETTINGS } from '@/foundation/settings/appSettings';

import { PhoneWorld } from '../../../simulation/phoneWorld';

const MINUTE = 60_000;
let world: PhoneWorld;
const store = () => world.service.store.get();

/** Ticks a set whose rest takes so long; gives the moment. */
async function rest(seconds: number) {
  const settings = {
    ...DEFAULT_APP_SETTINGS,
    restTimerEnabled: true,
    restMode: 'fixed' as const,
    restFixedS: seconds,
  };
  world.service.configure({ settings, ready: true, update: () => undefined, goal: null });
  const entry = store().active?.exercises[0];
  const id = entry && store().addSet(entry.id);
  if (!id) throw new Error('No set');
  store().updateSet(entry.id, id, { actual_weight_kg: 50, actual_reps: 8 });
  store().toggleSet(entry.id, id);
  return world.clock.now();
}

beforeEach(async () => {
  world = new PhoneWorld();
  await world.pass(10);
  store().startWorkout();
  store().addExercises(['squat']);
});

test('each rest, however long, is told of once, at its end, and stops by itself', async () => {
  for (const seconds of [1, 2, 5, 30, 45, 59, 60, 61, 90, 120, 180, 300, 5999]) {
    const due = (await rest(seconds)) + seconds * 1000;
    await world.pass(seconds * 1000 + 5 * MINUTE - 1);
    expect(store().rest).not.toBeNull();
    await world.pass(1);
    expect(store().rest).toBeNull();
    expect(world.restSignals.splice(0)).toEqual([due]);
  }
});

test('an extended rest is told of again, a late look tells of it once, an ended one stays silent', async () => {
  const start = await rest(90);
  await world.pass(100_000);
  store().extendRest(30);
  await world.pass(MINUTE);
  expect(world.restSignals.splice(0)).toEqual([start + 90_000, start + 120_000]);

  await rest(90);
  world.clock.time += 2 * MINUTE; // Timers have stood still.
  world.wake();
  await world.pass(MINUTE);
  expect(world.restSignals.splice(0)).toHaveLength(1);

  await rest(90);
  await world.pass(MINUTE);
  store().stopRest();
  await world.pass(MINUTE);
  expect(world.restSignals).toEqual([]);
});
