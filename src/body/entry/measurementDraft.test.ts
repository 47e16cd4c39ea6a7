import { createManualDrafts } from '@/body/entry/manualDraftStore';
import {
  draftInUnits,
  mapExtractedToDraft,
  type MeasurementDraft,
  measurementFromDraft,
  onlyWeight,
} from '@/body/entry/measurementDraft';
import { setUnitSystem, type UnitSystem } from '@/foundation/language/units';
import { createTextStorage } from '@/foundation/store/textStorageService';
import { secureStore } from '@/platform/secureStore';

const TODAY = '2026-03-10';
const body = (draft: MeasurementDraft, day = TODAY) =>
  measurementFromDraft(draft, 'diary', day, TODAY);

afterEach(() => setUnitSystem('metric'));

test.each<[UnitSystem, MeasurementDraft, string]>([
  ['metric', { weight: '72,' }, 'Введите число в поле «Вес»'],
  ['metric', { weight: '7,2,5' }, 'Введите число в поле «Вес»'],
  ['metric', { weight: '-80' }, 'Введите число в поле «Вес»'],
  ['metric', { weight: '350.01' }, 'Вес должен быть от_20 до_350_кг'],
  ['metric', { mineral: '0,4' }, 'Минералы должны быть от_0,5 до_20_кг'],
  ['metric', { fat: '0.5' }, 'Жир должен быть от 1 до 75%'],
  ['imperial', { weight: '44' }, 'Вес должен быть от_45 до_771_lb'],
  ['imperial', { muscle: '11' }, 'Мышечная масса должна быть от_12 до_264_lb'],
  ['metric', { segLeftArmMuscle: '10000' }, 'Проверьте значение в поле «Левая рука, кг»'],
  ['metric', { segTrunkFatPercent: 'x' }, 'Проверьте значение в поле «Туловище, % от нормы»'],
  ['metric', { __date: TODAY, segTrunkFatStatus: 'low' }, 'Введите хотя бы один показатель'],
])('%s %j is refused: %s', (units, draft, message) => {
  setUnitSystem(units);
  expect(() => body(draft)).toThrow(new Error(message.replaceAll('_', '\u00A0')));
});

test('the day must exist and not lie ahead', () => {
  expect(() => body({ weight: '80' }, '2026-02-30')).toThrow('Проверьте дату замера');
  expect(() => body({ weight: '80' }, '2026-03-11')).toThrow('в будущем');
});

test('a recognised form goes out again as it came, in pounds too', () => {
  const arm = { body_part: 'left_arm', segment_type: 'muscle', status: 'normal' } as const;
  const report = {
    measured_on: '2026-03-09',
    weight_kg: 70,
    visceral_fat_level: 9.5,
    segments: [{ ...arm, value_kg: 3.2, percent_of_norm: 101.5 }],
  };
  const draft = mapExtractedToDraft(report);
  expect(body(draft, draft.__date)).toEqual({ ...report, profile_id: 'diary' });

  setUnitSystem('imperial');
  const pounds = draftInUnits(draft, 'imperial');
  expect(pounds).toMatchObject({ weight: '154.3', segLeftArmMuscle: '7.1', visceral: '9.5' });
  expect(body(pounds).weight_kg).toBe(69.99);
});

test('a weight alone is told from a whole measurement', () => {
  expect(onlyWeight({ weight: '80', fat: ' ', __date: TODAY, segTrunkFatStatus: 'low' })).toBe(
    true,
  );
  expect(onlyWeight({ weight: '80', segTrunkFatPercent: '90' })).toBe(false);
  expect(onlyWeight({ weight: ' ' })).toBe(false);
});

test('a draft outlives a secure store that fails', async () => {
  let broken = false;
  const unlessBroken = <Args extends unknown[], T>(call: (...args: Args) => Promise<T>) => {
    return async (...args: Args) => {
      if (broken) throw new Error('locked');
      return call(...args);
    };
  };
  const secure = {
    get: unlessBroken(secureStore.get),
    set: unlessBroken(secureStore.set),
    remove: unlessBroken(secureStore.remove),
  };
  const drafts = createManualDrafts(createTextStorage(secure));
  void drafts.setManualDraft('a', { weight: '80' });
  expect(await drafts.getManualDraft('a')).toEqual({ weight: '80' });

  broken = true;
  await drafts.setManualDraft('a', { weight: '81' });
  await drafts.clearManualDraft('b');
  broken = false;
  expect(await drafts.getManualDraft('a')).toEqual({ weight: '81' });

  await drafts.clearManualDraft('a');
  expect(await drafts.getManualDraft('a')).toEqual({});
  await secure.set('vandelorix-manual-draft.a', '{"weight":80,"fat":"20"}');
  expect(await drafts.getManualDraft('a')).toEqual({ fat: '20' });
});
