import { unitSystem } from '@/foundation/language/units';
import {
  APP_SETTINGS_KEY,
  DEFAULT_APP_SETTINGS,
  readAppSettings,
} from '@/foundation/settings/appSettings';
import { createSettingsService } from '@/foundation/settings/appSettingsService';
import { createMemoryDisk } from '@/platform/memoryDisk';

async function openSettings(stored?: object) {
  const disk = createMemoryDisk();
  if (stored) await disk.set(APP_SETTINGS_KEY, JSON.stringify(stored));
  const settings = createSettingsService(disk);
  const onDisk = async () => {
    await new Promise(setImmediate);
    return JSON.parse((await disk.get(APP_SETTINGS_KEY)) ?? 'null');
  };
  return { ...settings, onDisk };
}

test.each([
  ['nothing', null, {}],
  ['no JSON', '{', {}],
  ['no record', '[1]', {}],
  ['foreign words', '{"units":"stone","restMode":"often"}', {}],
  ['a rest of no length', '{"restFixedS":0}', {}],
  ['a rest of half a second', '{"restFixedS":90.5}', {}],
  ['a rest beyond the limit', '{"restFixedS":6000}', {}],
  ['the longest rest', '{"restFixedS":5999}', { restFixedS: 5999 }],
  ['a rest that never hides', '{"restAutoStop":null}', { restAutoStop: null }],
])('a stored record with %s is read soundly', (_, stored, differs) => {
  expect(readAppSettings(stored)).toEqual({ ...DEFAULT_APP_SETTINGS, ...differs });
});

test('a change made before the stored record was read lies on top of it', async () => {
  const { store, load, update, onDisk } = await openSettings({
    units: 'imperial',
    bigButtons: true,
    weekGoal: 4,
  });
  update({ bigButtons: false });
  expect(await onDisk()).toMatchObject({ units: 'imperial', weekGoal: 4 });

  await load();
  expect(store.get()).toMatchObject({ ready: true, settings: { units: 'imperial' } });
  expect(await onDisk()).toMatchObject({ units: 'imperial', bigButtons: false, weekGoal: 4 });
});

test('every change stores the whole record with the members that others keep in it', async () => {
  const { load, update, onDisk } = await openSettings({ weekGoal: 4 });
  await load();
  update({ units: 'imperial' });
  expect(unitSystem()).toBe('imperial');
  update({ restAutoStop: null });
  expect(await onDisk()).toEqual({
    ...DEFAULT_APP_SETTINGS,
    units: 'imperial',
    restAutoStop: null,
    weekGoal: 4,
  });
});

test('a browser tab takes over what was set in another one', async () => {
  const disk = createMemoryDisk();
  const readers: (() => unknown)[] = [];
  const { store, load } = createSettingsService({
    ...disk,
    onChangedElsewhere: readAgain => void readers.push(readAgain),
  });
  await load();
  await disk.set(APP_SETTINGS_KEY, '{"units":"imperial"}');
  await Promise.all(readers.map(readAgain => readAgain()));
  const before = store.get();
  expect(before.settings.units).toBe('imperial');
  await Promise.all(readers.map(readAgain => readAgain()));
  expect(store.get()).toBe(before);
});

test('a disk that fails leaves the settings usable', async () => {
  const broken = async () => Promise.reject(new Error('disk'));
  const { store, load, update } = createSettingsService({
    get: broken,
    set: broken,
    remove: broken,
  });
  await load();
  update({ calendarWeek: true });
  await new Promise(setImmediate);
  expect(store.get()).toMatchObject({ ready: true, settings: { calendarWeek: true } });
});
